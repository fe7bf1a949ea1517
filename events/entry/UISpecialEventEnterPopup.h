#pragma once
// Offers a run through the active event: for free, or for the price of a ticket. The request to enter is sent when the
// popup has closed.
#include <memory>

#include "engine/scene/PerRun.h"
#include "events/EventWidgets.h"
#include "ui/UIWindow.h"

namespace engine {
class Button;
class CanvasGroup;
class UIImage;
}  // namespace engine

class UISpecialEventEnterPopup : public UIWindow {
public:
    using Object = engine::Ref<engine::SceneObject>;

    static constexpr float MAX_RADIUS = 0.8f, MIN_RADIUS = 0.65f;  // of the event's particles: wide and narrow screens
    static inline engine::PerRun<bool> ShouldShowProgressPage;     // as soon as the server has let the player in

    // Set by the scene
    engine::Ref<LocalizedRtlText> eventName, desc, endLabel, requiresLabel, requiresValue, customLabel, firstEntry;
    engine::Ref<CountdownShower> endTimmer;
    engine::Ref<engine::UIImage> logo;
    engine::Ref<engine::Button> enterBtn, lockedButton;
    engine::Ref<engine::CanvasGroup> enterBtnCanvas, eventImageCanvas;
    engine::Ref<engine::Text> btEnterText;
    Object endsInPanel, requiresPanel, firstEntryPanel;  // one of them shows
    Object freeEntryGO, costEntryGO, enterCashGo;
    Object uiParticlePlaceHolder;

    void OnShow() override;
    void OnHide() override;
    void Signal_OnCloseRelease() override;
    void Signal_OnEnterRelease();
    void Signal_OnLockedRelease();
    void ForceClosing();  // at once, without entering

    void OnFrame() override;

protected:
    void OnLeft() override;

private:
    void CreateEffect();
    void ShowTerms() const;
    void SetupUi();
    void ClosePopupInternal();

    std::shared_ptr<ActiveEventState> activeEvent_;
    std::shared_ptr<SpecialEventDataSO> so_;
    events::UIEffect uiParticleEffect_;
    bool setupedUi_ = false, entryClicked_ = false, isEffectDue_ = false;
};
