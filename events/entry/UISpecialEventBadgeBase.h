#pragma once
// The event's badge on the main page: its logo, its name and its phase. It stays hidden until the event's packages are
// loaded. Sometimes it opens the event's entry popup or page by itself.
#include <memory>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "events/ISpecialEventStateListener.h"

class ActiveEventState;
class CountdownShower;
class LocalizedRtlText;
class VisibleEventState;
struct SpecialEventDescription;
namespace engine {
class Animator;
class Text;
class UIImage;
}  // namespace engine

class UISpecialEventBadgeBase : public engine::Component, public ISpecialEventStateListener {
public:
    // A badge should have opened the entry by itself, but was inactive: the next badge that is enabled does it.
    static inline engine::PerRun<bool> isDelayedTapWaiting;

    // Set by the template
    engine::Ref<engine::Animator> anim;  // "hidden", "showing", "shown", "hidding"
    engine::Ref<LocalizedRtlText> eventName, dueDateLabel;
    engine::Ref<CountdownShower> countdown;
    engine::Ref<engine::UIImage> bg, gradient, pattern, outline, logo;
    engine::Ref<engine::Text> title;
    engine::Ref<engine::SceneObject> vipTagGo;

    void OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> record) override;
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) override;
    virtual void OnShow();  // whenever the main page configures it
    void OnHide();
    void OnChangeLanguage();
    virtual bool IsReadyToShow() const { return so && soCup; }
    void SetupUi(bool animate);

    void Signal_OnEventTap() { Signal_OnEventTap(false); }
    virtual void Signal_OnEventTap(bool force);
    virtual void OnEventUpdate();
    virtual void OnVisibleEventUpdate();
    void HandleAutoOpenEventEnterPopup();

    void OnEnable() override;
    void OnEnd() override { StopListening(); }

protected:
    void ShowPhase(const std::string& key, std::optional<float> seconds);  // none: no countdown
    void OpenEntry() const;

    std::shared_ptr<ActiveEventState> activeEvent;
    std::shared_ptr<VisibleEventState> visibleEvent;
    std::shared_ptr<SpecialEventDataSO> so;
    std::shared_ptr<SpecialEventCupSO> soCup;
    bool setupedUi = false;
    bool hasActiveEvent = false;  // as of the last OnShow

private:
    void ShowActiveEvent();
    void ShowEvent(const SpecialEventDescription& event);
    void FollowVisibleEvent();
    void OnEventConfigured();
    void StopListening();
    bool ShowRunningPhase();
    void ShowEndedPhase(const std::string& key);
    void LeaveWithEvent();
    void StartDelayedTap(std::optional<int> seenFrom);
    engine::Routine DelayedTap(std::optional<int> seenFrom);

    std::optional<int> heldEventId_;  // the event whose records it keeps in memory
    engine::RoutineHandle delayedTap_;
};

class UISpecialEventBadge : public UISpecialEventBadgeBase {};
