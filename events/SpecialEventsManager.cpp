#include "events/SpecialEventsManager.h"

#include <utility>

#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/scene/Time.h"
#include "engine/storage/Settings.h"
#include "events/ActiveEventState.h"
#include "events/CupTypeDescription.h"
#include "events/CustomViewManager.h"
#include "events/EventNoticeData.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/vip/VipTournamentHandler.h"
#include "events/VisibleEventState.h"
#include "protocol/cup_event_status_data.h"
#include "services/notices/NotificationsManager.h"

DESCRIBE(SpecialEventsManager) {
    FIELDS(progressPanel, progressPanelVip, progressPanelVipSmall);
    METHODS(HasActiveEvent, HasVisibleEvent, SetEventSeen, VipPassBought);
}

namespace {

template <class... Parts>
std::string PlayerKey(const Parts&... parts) {
    return engine::Str(PlayerData::Instance()->userData.id, parts...);
}

int Stored(const std::string& key) {
    return engine::Settings::Shared().GetInt(key);
}

void Store(const std::string& key, int value) {
    engine::Settings::Shared().SetInt(key, value);
    engine::Settings::Shared().Save();
}

}  // namespace

// --- What is configured

void SpecialEventsManager::Initialize(const Events& events, const CupTypes& cupTypes) {
    isInitialized_ = true;
    specialEvents_ = events;
    cupTypes_ = cupTypes;
    specialEventsByCupItemId_.clear();
    for (const auto& [id, event] : events) specialEventsByCupItemId_.Set(event->myCupItemId, event);
    RequestAssetBundles();
    // Before ConfigureActiveEvent notifies its listeners: the event's badge needs the VIP pass.
    if (!vipTournamentHandler) vipTournamentHandler = std::make_shared<VipTournamentHandler>();
    vipTournamentHandler->Initialize();

    for (auto* state : {&activeSpecialEvent, &nextSpecialEvent_})
        if (*state && !events.contains((*state)->thisEventId)) *state = nullptr;
    if (activeSpecialEvent) ConfigureActiveEvent();
    if (nextSpecialEvent_) ConfigureNextEvent();
}

// Calls Initialize if nobody has. It is const so that the getters can be.
bool SpecialEventsManager::HoldsEvents() const {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!isInitialized_ && configuration && configuration->dataReady)
        const_cast<SpecialEventsManager*>(this)->Initialize(configuration->GetParsedSpecialEventsData(),
                                                            configuration->GetParsedCupTypesData());
    return isInitialized_;
}

std::shared_ptr<SpecialEventDescription> SpecialEventsManager::GetEvent(int id) const {
    return HoldsEvents() ? specialEvents_.Get(id) : nullptr;
}

std::shared_ptr<SpecialEventDescription> SpecialEventsManager::GetEventFromCupItemId(int cupItemId) const {
    return specialEventsByCupItemId_.Get(cupItemId);
}

void SpecialEventsManager::Describe(ActiveEventState& state) const {
    state.thisEvent = specialEvents_.Get(state.thisEventId);
    state.SetIsEndless(state.thisEvent->isEndless);
    state.wasCompletedInLastSession = state.IsCompleted();
}

void SpecialEventsManager::ConfigureActiveEvent() {
    Describe(*activeSpecialEvent);
    const auto event = activeSpecialEvent->thisEvent;
    if (std::exchange(isFirstConfiguration_, false)) {
        if (activeSpecialEvent->IsInOngoingState(false)) AddEventSeen(event->id);
        SetSessionsFromLastCupWinning(Stored(PlayerKey(PP_SESSIONS_LAST_WON_CUP_KEY)) + 1);
    }
    eventNotices_ = ConfigurationManager::Instance()->GetSpecialEventsNotices(event->id);
    EventConfigured.Invoke(this);
    const auto cupType = cupTypes_.Get(event->cupTypeName);
    SetDownloadable(
        {event->assetBundlePackageName, cupType ? cupType->assetBundlePackageName : "", event->extraDataPackageName});
}

void SpecialEventsManager::ConfigureNextEvent() {
    Describe(*nextSpecialEvent_);
}

// --- Data from the server

void SpecialEventsManager::SetActiveEvent(const Status& status) {
    activeSpecialEvent = std::make_shared<ActiveEventState>(status);
    activeSpecialEvent->CanRefillLife = status.can_refill_life;
    updateTimer_ = 0;
    if (!isInitialized_)
        HoldsEvents();
    else if (specialEvents_.contains(status.current_chapter_id))
        ConfigureActiveEvent();
}

void SpecialEventsManager::UpdateActiveEvent(const Status& status) {
    HoldsEvents();
    const auto state = activeSpecialEvent;
    if (!state) return;
    state->SetData(status);
    state->SetTimers(status);
    state->CanRefillLife = status.can_refill_life;
}

void SpecialEventsManager::SetNextEvent(const Status& status) {
    Status unplayed;
    unplayed.current_chapter_id = status.current_chapter_id;
    unplayed.current_stage_id = -1;
    nextSpecialEvent_ = std::make_shared<ActiveEventState>(unplayed);
    nextSpecialEvent_->SetTimers(status);
    if (!isInitialized_)
        HoldsEvents();
    else if (specialEvents_.contains(status.current_chapter_id))
        ConfigureNextEvent();
}

void SpecialEventsManager::SetVisibleEvent(int id, int64_t seconds) {
    const auto event = GetEvent(id);
    if (!event) return UnsetVisibleEvent();
    visibleEvent_ = std::make_shared<VisibleEventState>(id, static_cast<float>(seconds));
    visibleEvent_->thisEvent = event;
    visibilityTimer_ = 0;
    SetDownloadable({event->assetBundlePackageName, event->extraDataPackageName});
}

void SpecialEventsManager::SetCupReward(const std::vector<BagsProduct>& cards) {
    if (isInitialized_ && activeSpecialEvent) activeSpecialEvent->SetCupReward(cards);
}

void SpecialEventsManager::SetVipReward(const std::vector<vazizo::user_info_update>& goods) {
    if (isInitialized_ && activeSpecialEvent) activeSpecialEvent->SetVipReward(goods);
}

// --- The current events

std::shared_ptr<ActiveEventState> SpecialEventsManager::GetActiveEvent(bool includeNonVisible) const {
    if (GameFeatureFlags::SpecialEventsDisabled() || !HoldsEvents() || !activeSpecialEvent) return nullptr;
    return includeNonVisible || activeSpecialEvent->IsVisible() ? activeSpecialEvent : nullptr;
}

std::shared_ptr<ActiveEventState> SpecialEventsManager::GetNextEvent() const {
    return !GameFeatureFlags::SpecialEventsDisabled() && HoldsEvents() ? nextSpecialEvent_ : nullptr;
}

bool SpecialEventsManager::HasVisibleEvent() const {
    return !GameFeatureFlags::SpecialEventsDisabled() && visibleEvent_;
}

bool SpecialEventsManager::IsEventActive(int id) const {
    const auto state = GetActiveEvent();
    return state && state->thisEventId == id;
}

bool SpecialEventsManager::IsEventActive(const SpecialEventDescription& event) const {
    return IsEventActive(event.id);
}

std::shared_ptr<SpecialEventDescription> SpecialEventsManager::ActiveDescription() const {
    const auto state = GetActiveEvent();
    return state ? state->thisEvent : nullptr;
}

std::shared_ptr<SpecialEventDescription> SpecialEventsManager::ShownDescription() const {
    return !HasActiveEvent() && HasVisibleEvent() ? visibleEvent_->thisEvent : ActiveDescription();
}

// --- What is stored

void SpecialEventsManager::SetEventSeen(int eventId, int value) {
    Store(PlayerKey(PP_SEEN_EVENTS_KEY, eventId), value);
}

int SpecialEventsManager::GetEventSeen(int eventId) const {
    return Stored(PlayerKey(PP_SEEN_EVENTS_KEY, eventId));
}

void SpecialEventsManager::SaveRemainingLifes() {
    const ActiveEventState* state = activeSpecialEvent.get();
    if (state && state->IsInOngoingState(false))
        Store(PlayerKey(PP_EVENT_LIFES_KEY, state->thisEventId),
              static_cast<int>(state->currentProgress.lifesRemaining));
}

bool SpecialEventsManager::ShouldShowRetryPopup() {
    const ActiveEventState* state = activeSpecialEvent.get();
    if (!state || !state->thisEvent || !state->IsInOngoingState(false) || state->isPlaying) return false;
    const CustomViewManager* views = CustomViewManager::Get();
    if (views && !views->GetSpecialEventEnterPageName(state->thisEvent->customEventTag).empty()) return false;
    const std::string key = PlayerKey(PP_EVENT_LIFES_KEY, state->thisEventId);
    if (Stored(key) <= 0 || state->currentProgress.lifesRemaining != 0) return false;
    Store(key, 0);
    return true;
}

void SpecialEventsManager::SetSessionsFromLastCupWinning(int value) {
    sessionsFromLastCupWinning_ = value;
    Store(PlayerKey(PP_SESSIONS_LAST_WON_CUP_KEY), value);
}

// --- Time

void SpecialEventsManager::OnFrame() {
    constexpr float kUpdatePeriod = 1, kNoticeCheckUpPeriod = 0.5f;
    if (activeSpecialEvent || nextSpecialEvent_) {
        updateTimer_ += engine::Time::Delta();
        if (updateTimer_ >= kUpdatePeriod) UpdateStates(std::exchange(updateTimer_, 0));
        if (TimeManager::time() - lastNoticeCheckUp_ > kNoticeCheckUpPeriod) CheckUpEventNotices();
    }
    if (const auto visible = visibleEvent_) {
        visibilityTimer_ += engine::Time::Delta();
        if (visibilityTimer_ >= kUpdatePeriod) visible->UpdateTimers(std::exchange(visibilityTimer_, 0));
    }
}

void SpecialEventsManager::UpdateStates(float elapsed) {
    for (const auto& state : {activeSpecialEvent, nextSpecialEvent_})
        if (state) state->UpdateTimers(elapsed);
}

void SpecialEventsManager::CheckUpEventNotices() {
    constexpr float kWindow = 5;  // seconds for which a notice is due
    lastNoticeCheckUp_ = TimeManager::time();
    if (!activeSpecialEvent || !activeSpecialEvent->IsInOngoingState(false)) return;
    const float left = activeSpecialEvent->secsToUIEnd;
    for (const auto& notice : eventNotices_) {
        const bool isDue = notice->timeAnchor == EventNoticeTimeAnchor::BeforeEnd && left < notice->timeQuantity &&
                           notice->timeQuantity < left + kWindow;
        if (notice->shown || !isDue) continue;
        if (notice->canBeShown()) {
            const auto design = GetEventRamData(activeSpecialEvent->thisEventId);
            if (!design) continue;
            if (NotificationsManager* notices = NotificationsManager::Instance())
                notices->EnqueueNotification(std::make_shared<SpecialEventNotifData>(
                    notice->titleId, notice->descriptionId, design->Logo, 0, -1));
        }
        notice->shown = true;
    }
}
