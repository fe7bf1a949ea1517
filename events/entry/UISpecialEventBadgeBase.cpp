#include "events/entry/UISpecialEventBadgeBase.h"

#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "engine/animation/Animator.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/entry/EventEntry.h"
#include "events/EventWidgets.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsDownloadsManager.h"
#include "events/SpecialEventsManager.h"
#include "events/VisibleEventState.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UISpecialEventBadgeBase) {
    FIELDS(anim, eventName, dueDateLabel, countdown, bg, gradient, pattern, outline, logo, title, vipTagGo);
    METHODS(OnShow, OnHide, IsReadyToShow);
    type.Method("Signal_OnEventTap", static_cast<void (Self::*)()>(&Self::Signal_OnEventTap));
}
DESCRIBE(UISpecialEventBadge, UISpecialEventBadgeBase) {}

// --- Showing

void UISpecialEventBadgeBase::OnShow() {
    const SpecialEventsManager& manager = *SpecialEventsManager::Get();
    hasActiveEvent = manager.HasActiveEvent();
    if (hasActiveEvent) return ShowActiveEvent();
    if (!manager.HasVisibleEvent()) return;
    FollowVisibleEvent();
    ShowEvent(*visibleEvent->thisEvent);
    ShowPhase("", {});
}

void UISpecialEventBadgeBase::ShowActiveEvent() {
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    if (activeEvent) activeEvent->OnEventStateUpdated.Remove(this);
    if (activeEvent != manager.GetActiveEvent()) {
        so = nullptr;
        setupedUi = false;
    }
    activeEvent = manager.GetActiveEvent();
    manager.EventConfigured.Remove(this);
    const auto event = activeEvent->thisEvent;
    if (!event) {
        manager.EventConfigured.Add(this, &UISpecialEventBadgeBase::OnEventConfigured);
        return;
    }

    activeEvent->OnEventStateUpdated.Add(this, &UISpecialEventBadgeBase::OnEventUpdate);
    const std::string& extraData = event->extraDataPackageName;
    if (!extraData.empty() && !manager.GetExtraDataIfPresent(extraData))
        SpecialEventsDownloadsManager::Get()->Fetch(extraData);
    ShowEvent(*event);

    Show(dueDateLabel, true);
    if (!ShowRunningPhase()) {
        if (activeEvent->IsInOngoingState(false) && activeEvent->IsInUIEndedState())
            ShowEndedPhase("special_event_ended_label");
        else if (activeEvent->IsWonForGood())
            ShowEndedPhase("special_event_completed");
        else
            ShowPhase("", 0.0f);
    }
    if (manager.HasVisibleEvent()) FollowVisibleEvent();
}

void UISpecialEventBadgeBase::OnEventConfigured() {
    SpecialEventsManager::Get()->EventConfigured.Remove(this);
    OnShow();
}

void UISpecialEventBadgeBase::ShowEvent(const SpecialEventDescription& event) {
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    Show(vipTagGo, manager.HasVipPass(event.id));
    if (!so || heldEventId_ != event.id) {
        if (heldEventId_ != event.id) StopListening();
        heldEventId_ = event.id;
        so = manager.GetEventRamData(event.id, this).data;
        soCup = manager.GetCupRamData(event.id, this).data;
    }
    if (so && soCup) {
        SetupUi(!setupedUi);
    } else {
        anim->Play("hidden");
        anim->Advance(0);
    }
    events::ShowKey(eventName, event.nameId);
}

void UISpecialEventBadgeBase::FollowVisibleEvent() {
    if (visibleEvent) visibleEvent->OnVisibleEventStateUpdated.Remove(this);
    visibleEvent = SpecialEventsManager::Get()->GetVisibleEvent();
    visibleEvent->OnVisibleEventStateUpdated.Add(this, &UISpecialEventBadgeBase::OnVisibleEventUpdate);
}

void UISpecialEventBadgeBase::StopListening() {
    const std::optional<int> eventId = std::exchange(heldEventId_, {});
    SpecialEventsManager* manager = eventId ? SpecialEventsManager::Get() : nullptr;
    if (!manager) return;
    manager->RemoveEventRamData(*eventId, this);
    manager->RemoveCupRamData(*eventId, this);
}

void UISpecialEventBadgeBase::OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> record) {
    if (eventId != heldEventId_) return;
    so = std::move(record);
    if (soCup) SetupUi(true);
}

void UISpecialEventBadgeBase::OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) {
    soCup = std::move(record);
    if (so) SetupUi(true);
}

void UISpecialEventBadgeBase::SetupUi(bool animate) {
    if (IsReadyToShow()) {
        anim->Play(animate ? "showing" : "shown");
        anim->Advance(0);
        if (animate && Owner().IsActive()) GameAudioManager::Instance()->PlaySound("menu_panel", 0.75f);
    }
    bg->SetColor(so->BadgeBgColor);
    gradient->SetColor(so->BadgeGradientColor);
    outline->SetColor(so->BadgeOutlineColor);
    logo->SetSprite(so->Logo);
    if (pattern) {
        pattern->SetColor(so->BadgePatternColor);
        pattern->SetType(so->patternType);
        pattern->SetSprite(so->Pattern);
    }
    if (title) title->SetColor(so->titleColor);
    if (eventName) eventName->SetOutlineColor(so->TitleOutlineColor);
    setupedUi = true;
    HandleAutoOpenEventEnterPopup();
}

void UISpecialEventBadgeBase::OnHide() {
    anim->Play("hidding");
    anim->Advance(0);
}

void UISpecialEventBadgeBase::OnChangeLanguage() {
    for (LocalizedRtlText* label : {eventName.Get(), dueDateLabel.Get()})
        if (label) label->FollowLanguage();
}

// --- Phases

void UISpecialEventBadgeBase::ShowPhase(const std::string& key, std::optional<float> seconds) {
    events::ShowKey(dueDateLabel, key);
    Show(countdown, seconds.has_value());
    if (seconds) countdown->SetRemainigTime(*seconds);
}

// False if the event is neither announced nor can be played.
bool UISpecialEventBadgeBase::ShowRunningPhase() {
    if (activeEvent->IsInComingSoonState())
        ShowPhase("special_event_starts_in", activeEvent->secsToStart);
    else if (activeEvent->IsInOngoingState(true) && !activeEvent->IsWonForGood())
        events::ShowTimeLeft(*activeEvent, dueDateLabel, countdown);
    else
        return false;
    return true;
}

void UISpecialEventBadgeBase::ShowEndedPhase(const std::string& key) {
    if (WclManager* league = WclManager::Get()) league->RemoveUserCountryScore();
    ShowPhase(key, {});
}

void UISpecialEventBadgeBase::OnEventUpdate() {
    if (!activeEvent) return;
    const auto current = SpecialEventsManager::Get()->GetActiveEvent();
    if (!current || (current->IsInLastChanceState() && current->currentProgress.lifesRemaining == 0)) {
        if (!SpecialEventsManager::Get()->HasVisibleEvent()) LeaveWithEvent();
        std::exchange(activeEvent, nullptr)->OnEventStateUpdated.Remove(this);
        return;
    }
    if (!activeEvent->IsCompleted()) Show(countdown, true);
    if (ShowRunningPhase())
        HandleAutoOpenEventEnterPopup();
    else if (activeEvent->IsInUIEndedState())
        ShowEndedPhase("special_event_ended_label");
    else if (activeEvent->IsWonForGood())
        ShowEndedPhase("special_event_completed");
}

void UISpecialEventBadgeBase::OnVisibleEventUpdate() {
    const SpecialEventsManager& manager = *SpecialEventsManager::Get();
    if (manager.HasVisibleEvent() || !visibleEvent) return;
    if (!manager.HasActiveEvent()) LeaveWithEvent();
    std::exchange(visibleEvent, nullptr)->OnVisibleEventStateUpdated.Remove(this);
}

void UISpecialEventBadgeBase::LeaveWithEvent() {
    if (AppStateManager* states = AppStateManager::Get()) states->Back();
    anim->Play("hidding");
}

// --- The tap

void UISpecialEventBadgeBase::Signal_OnEventTap(bool force) {
    if (!Press(force ? Gate::None : Gate::Inputs) || !activeEvent || !activeEvent->thisEvent) return;
    const CustomViewManager& views = *CustomViewManager::Get();
    const std::string& tag = activeEvent->thisEvent->customEventTag;
    const bool isOn = activeEvent->IsInOngoingState(true);
    if (isOn && activeEvent->isPlaying) {
        const std::string page = views.GetSpecialEventProgressPageName(tag);
        if (!page.empty()) UIManager::Get()->GoToPage(page);
    } else if (activeEvent->IsWonForGood()) {
        UIRoot::Instance()->ShowCupPresentation(static_cast<int>(SpecialEventCup::Gold), activeEvent->thisEventId, so);
    } else if (isOn) {
        OpenEntry();
    } else if (activeEvent->IsInComingSoonState()) {
        const std::string popup = views.GetSpecialEventStartPopupName(tag);
        if (!popup.empty()) UIManager::Get()->PushPopup(popup);
    }
}

// The opened screen enables input again.
void UISpecialEventBadgeBase::OpenEntry() const {
    const std::string& tag = activeEvent->thisEvent->customEventTag;
    const std::string popup = CustomViewManager::Get()->GetSpecialEventEnterPopupName(tag);
    const std::string page = CustomViewManager::Get()->GetSpecialEventEnterPageName(tag);
    if (popup.empty() && page.empty()) return;
    UIRoot::SetInputsEnabled(false);
    popup.empty() ? UIManager::Get()->GoToPage(page) : UIManager::Get()->PushPopup(popup);
}

// --- Opening by itself

// Opens the entry at the game's first start during the event, and again three starts later. GetEventSeen counts them.
void UISpecialEventBadgeBase::HandleAutoOpenEventEnterPopup() {
    if (!activeEvent || !activeEvent->thisEvent || !activeEvent->IsInOngoingState(false) || activeEvent->isPlaying)
        return;
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    const int eventId = activeEvent->thisEventId;
    if (EventEntry::IsLevelTooLow(*activeEvent)) return manager.SetEventSeen(eventId, 0);
    const bool offersRetry = manager.ShouldShowRetryPopup();
    if (delayedTap_.IsRunning()) return;
    if (offersRetry) return StartDelayedTap({});

    const int seen = manager.GetEventSeen(eventId);
    if (activeEvent->attemptCount > 0 || (seen >= 2 && seen != 5)) return;
    const int seenFrom = seen < 2 ? 0 : 4;
    manager.SetEventSeen(eventId, seenFrom);
    StartDelayedTap(seenFrom);
}

void UISpecialEventBadgeBase::StartDelayedTap(std::optional<int> seenFrom) {
    if (Owner().IsActive())
        delayedTap_ = StartRoutine(DelayedTap(seenFrom));
    else
        *isDelayedTapWaiting = true;
}

void UISpecialEventBadgeBase::OnEnable() {
    if (*isDelayedTapWaiting && !delayedTap_.IsRunning() && !PlayerData::Instance()->loginData.offlineMode)
        StartDelayedTap({});
}

engine::Routine UISpecialEventBadgeBase::DelayedTap(std::optional<int> seenFrom) {
    do co_await engine::NextFrame();
    while (UIRoot::Instance()->IsPanelActive() || UIManager::Get()->FrontPopup() || !so || !soCup || !activeEvent);

    if (const auto event = SpecialEventsManager::Get()->GetActiveEvent(); event && !event->isPlaying) {
        while (!IsReadyToShow()) co_await engine::NextFrame();
        if (seenFrom) SpecialEventsManager::Get()->SetEventSeen(event->thisEventId, *seenFrom + 2);
        Signal_OnEventTap(true);
    }
    *isDelayedTapWaiting = false;
}
