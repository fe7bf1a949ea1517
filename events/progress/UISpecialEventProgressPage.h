#pragma once
// The active event between its matches: how far the player has come, the time that is left, and the next match.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "events/EventWidgets.h"

class UISpecialEventProgressPanel;
namespace engine {
class Animator;
class UIImage;
}  // namespace engine

class UISpecialEventProgressPage : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;

    static inline engine::PerRun<bool> AnimateEntrance{true};  // screens that return to this page clear it

    // Set by the scene
    engine::Ref<engine::Animator> anim;  // "Starting", "Idle"
    engine::Ref<LocalizedRtlText> eventName, desc, endLabel, chooseLabel, endIfNLosses;
    engine::Ref<CountdownShower> endTimer;
    Object currencyBarPlaceholder, progressPanelContainer, uiParticlePlaceHolder;
    std::vector<engine::Ref<engine::UIImage>> logoBgs;
    engine::Ref<engine::UIImage> logo;

    virtual void Signal_OnShow();
    virtual void Signal_OnHide();
    virtual void OnVipPassBought();
    virtual void Signal_OnInfoRelease();
    void Signal_OnPlayRelease(bool shootingRace);
    void Signal_OnBackRelease();
    void OnPopupClosed();  // the popup with the prizes
    void OnEventUpdate();
    void SetupUi();

    void OnFrame() override;

protected:
    void ShowPanel();
    void DestroyPanel();

    std::shared_ptr<ActiveEventState> activeEvent;
    std::shared_ptr<SpecialEventDataSO> so;  // none without its package
    bool setupedUi = false;
    engine::Ref<UISpecialEventProgressPanel> specialEventProgressPanel;
    events::UIEffect uiParticleEffect;

private:
    void FollowActiveEvent();
    void ShowTexts();
    void OpenInfoAtFirstVisit();
};
