#pragma once
// The bar with the player's coins and cash. It counts to new amounts. CurrencyBarManager moves it from page to page.
#include <cstdint>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

namespace engine {
class Animator;
class Button;
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UICurrencyBar : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfSoftCurrency, tfHardCurrency;
    engine::Ref<engine::SceneObject> btSoftCurrencyPlus, btHardCurrencyPlus;
    engine::Ref<engine::Button> btSoftCurrencyAux, btHardCurrencyAux;            // over the icons; may be left out
    engine::Ref<engine::ClipPlayer> softCurrencyStarAnim, hardCurrencyStarAnim;  // sparkles on the icons
    engine::Ref<engine::UIImage> softCurrencyIcon, hardCurrencyIcon;
    engine::Color icoDisabledColor{0.6f, 0.6f, 0.6f, 1};  // of the icons while the plus buttons are disabled
    engine::Ref<engine::Animator> softCurrencyAnim, hardCurrencyAnim;  // bounce while an amount grows

    static inline engine::PerRun<engine::Vector3> COINS_POS, CASH_POS;  // of the icons, to which the money flies

    bool updateInterfaceEnabled = true;  // false: the shown amounts don't change

    void UpdateInterface() { UpdateInterface(false); }
    void UpdateInterface(bool userPrevValue);  // counts to what the player has, or had before the last change
    void UpdateInterfaceCurrency(bool softCurrency);
    void UpdateCurrencyBar(bool userPrevValue);                                        // without counting
    void SetLerpingSoftCurrencyEnabled(bool enabled) { SetCounting(soft_, enabled); }  // off: amounts jump
    void SetLerpingHardCurrencyEnabled(bool enabled) { SetCounting(hard_, enabled); }
    void SetSoftCurrencyValue(uint64_t value) { Show(soft_, value); }
    void SetHardCurrencyValue(uint64_t value) { Show(hard_, value); }

    void StartSoftCurrencyAnim() { Bounce(soft_, true); }
    void StopSoftCurrencyAnim() { Bounce(soft_, false); }
    void StartHardCurrencyAnim() { Bounce(hard_, true); }
    void StopHardCurrencyAnim() { Bounce(hard_, false); }

    void EnableSoftCurrencyPlusButton() { SwitchPlus(soft_, true); }
    void DisableSoftCurrencyPlusButton() { SwitchPlus(soft_, false); }
    void EnableHardCurrencyPlusButton() { SwitchPlus(hard_, true); }
    void DisableHardCurrencyPlusButton() { SwitchPlus(hard_, false); }
    void Signal_OnSoftCurrencyPlusRelease();
    void Signal_OnHardCurrencyPlusRelease();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void OnLanguageChanged();
    struct Amount {
        bool isSoft;
        bool counts = false;
        uint64_t shown = 0, from = 0, to = 0;
        double start = -1;  // game time; below 0: not counting
        float seconds = 0;
    };
    void CountTo(Amount& amount, uint64_t value);
    void Count(Amount& amount);
    void Show(Amount& amount, uint64_t value);
    void Finish(Amount& amount, uint64_t value);
    void SetCounting(Amount& amount, bool enabled);
    void Bounce(const Amount& amount, bool on);
    void SwitchPlus(const Amount& amount, bool on) const;
    static void GoToShop(const char* section, const char* message);

    Amount soft_{true}, hard_{false};
};
