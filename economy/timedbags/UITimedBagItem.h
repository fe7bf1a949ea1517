#pragma once
// One slot of the timed bags: empty, locked, being unlocked or ready.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class RtlTextEx;
class TimedBag;
namespace engine {
class ParticleSystem;
class UIImage;
}  // namespace engine

class UITimedBagItem : public engine::Component, public engine::ClickHandler {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene
    Object state, placeholder;  // with a bag, and without
    engine::Ref<engine::ParticleSystem> buttonFx, readyParticles;
    engine::Ref<RtlTextEx> tfTitle, tfFooter, tfLocked, tfInfo, tfTimer, tfTapToUnlock, tfUnlockButtonLabel,
        tfPayToOpenButtonCostValue;
    engine::Ref<engine::UIImage> icoImage, currencyIcon, bg;  // the first has the animation of a ready bag
    Object readyFeedback, btUnlock, btPayToOpen, btOpen, btInfo, bgTimer, TapToUnlockBalloon;
    Object UnlockedFeedback;  // shows once, when unlocking has begun
    engine::Color BgColorLock, BgColorOpening, BgColorReady;
    engine::Color TfColorReady, TfColorStrokeReady, TfColorLocked, TfColorStrokeTimer;

    std::shared_ptr<TimedBag> localTimedBag;

    void Setup(const std::shared_ptr<TimedBag>& bag, bool updatingForLanguage);
    void SetupStatus(bool updating, bool canShowFeedback);
    void UpdateTextOnOpening();

    void Signal_OnBagUnlockRelease();
    void Signal_OnPayToOpenBagRelease();
    void Signal_OnOpenCompleteBagRelease();
    void Signal_OnInfoRelease();
    void Signal_OnPlusOneCheatRelease();
    void Signal_OnPlusFiveCheatRelease() { Signal_OnPlusOneCheatRelease(); }

    // True while the tutorial's first bag is still to be opened: touches then work even if the menus ignore input.
    bool CanInteractWithTimedBagFlow() const;
    static bool AcceptsInput();
    static bool IsFirstBagPending();

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnPointerClick(engine::PointerEvent& event) override;

private:
    void ShowReady();
    void ShowWaiting();
    void ShowLocked(bool isAnotherUnlocking);
    void AnimateIcon(bool isReady, bool quietly);
    bool IsBlockedByTutorial() const;
    bool PassesGate() const;
    void OpenTimedBagTutorialFlow();
    void OpenReadyTimedBagFlow();
    static void ApplyTimedBagTutorialInputBypass();

    bool feedbackShown_ = false;
};
