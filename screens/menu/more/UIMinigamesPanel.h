#pragma once
// The wheel and the bags side by side. No button of the game leads here.
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

class UIFreeCashButton;
namespace engine {
class Text;
}

class UIMinigamesPanel : public UIWindow {
public:
    static inline engine::PerRun<bool> NoEnterAnim;

    // Set by the scene
    engine::Ref<engine::Text> tfSpinAndWinDescr, tfBagBadge, tfSpinBadge;
    engine::Ref<engine::SceneObject> currencyBarPlaceholder, bagBadgeGo, spinBadgeGo;
    engine::Ref<UIFreeCashButton> btFreeCashButton;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden behind big panels

    void OnShow() override;
    void OnHide() override { *NoEnterAnim = false; }
    void OnBackButtonAction() override { Signal_OnBackRelease(); }
    void Signal_OnBackRelease();
    void Signal_OnSpinAndWinRelease();
    void Signal_OnBagsRelease();
    void Signal_OnFreeCoinsRelease();

    void InitMinigamesTimer();
    void UpdateMinigamesTimer();
    void UpdateBagBadge();
    void UpdateSpinBadge();
    void UpdateCurrencyBar();
    void DisableElementsForFPS();
    void ReEnableElementsForFPS(bool forced);

    // Messages
    void UpdateBagBadges() { UpdateBagBadge(); }
    void UpdateInterface() { UpdateSpinBadge(); }
    void OnWheelPanelAppeared() { DisableElementsForFPS(); }
    void OnShopPopupAppeared() { DisableElementsForFPS(); }
    void OnStartRemoveWheelPanel() { ReEnableElementsForFPS(false); }
    void OnStartRemoveShopPopup() { ReEnableElementsForFPS(false); }
    void OnWheelPanelRemoved() { UpdateCurrencyBar(); }
    void OnShopPopupRemoved() { UpdateCurrencyBar(); }

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void OnEntered() override { TellPage("OnMinigamesPanelAppeared"); }
    void OnLeft() override;
    void ClosePopupInternal();
    void TellOfLeaving();
    std::string SpinStatus() const;

    int disableElementsCounter_ = 0;
    double textTime_ = -1;  // game time at which the spin's text was written
    bool initialized_ = false, startRemoveMsgSent_ = true;
};
