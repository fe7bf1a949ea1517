#include <algorithm>

#include "app/PlayerData.h"
#include "engine/base/Log.h"
#include "events/ActiveEventState.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/SpecialEventVipReward.h"
#include "events/vip/VipPassData.h"
#include "events/vip/VipTournamentHandler.h"
#include "net/ServerConnection.h"
#include "protocol/cup_event_vip_pass_response.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

bool SpecialEventsManager::SpecialEventCanBeVip(int eventId) const {
    const auto event = GetEvent(eventId);
    return event && !event->vipId.empty();
}

std::shared_ptr<VipPassData> SpecialEventsManager::GetVipPassData(int eventId) const {
    return SpecialEventCanBeVip(eventId) ? vipTournamentHandler->GetVipPassData(GetEvent(eventId)->vipId) : nullptr;
}

bool SpecialEventsManager::HasVipPass(int eventId) const {
    return SpecialEventCanBeVip(eventId) && vipTournamentHandler->HasVipPass(GetEvent(eventId)->vipId);
}

bool SpecialEventsManager::ActiveEventHasVipRewards() const {
    const auto active = GetActiveEvent();
    return active && active->thisEvent && std::ranges::any_of(active->thisEvent->stages, [&](const auto& stage) {
               return active->StageHasAnyVipPrize(stage->stagePosition, true);
           });
}

UISpecialEventProgressPanel* SpecialEventsManager::GetProgressPanelTemplateForCurrentEvent() const {
    const auto active = GetActiveEvent();
    if (!active || !active->thisEvent) return nullptr;
    if (!SpecialEventCanBeVip(active->thisEventId)) return progressPanel;
    return ActiveEventHasVipRewards() ? progressPanelVip : progressPanelVipSmall;
}

// Appends the stage's VIP prizes for its first `collections` collections, at the player's level.
static void AppendVipRewards(SpecialEventRewards& list, const SpecialEventStageDescription& stage, int collections) {
    const int level = PlayerData::Instance()->userData.Level();
    for (int count = 0; count < collections && stage.HasAnyVipPrize(count, level); ++count) {
        const SpecialEventPrize prize = stage.GetVipRewards(count, level);
        list.insert(list.end(), prize->begin(), prize->end());
    }
}

std::vector<SpecialEventVipReward> SpecialEventsManager::GetVipRewardForEvent(int eventId) const {
    constexpr int kMostCollections = 20;  // a table's last range may have no end
    if (!SpecialEventCanBeVip(eventId)) return {};
    const auto active = GetActiveEvent();
    SpecialEventRewards all, earned;
    for (const auto& stage : GetEvent(eventId)->stages) {
        AppendVipRewards(all, *stage, kMostCollections);
        if (!active || active->thisEventId != eventId) continue;
        const int collections = active->GetCounterForStagePositionVip(stage->stagePosition, false, false);
        AppendVipRewards(earned, *stage, std::min(collections, kMostCollections));
    }

    std::vector<SpecialEventVipReward> rewards;
    for (const SpecialEventReward& reward : all)
        rewards.push_back({reward, std::ranges::count(earned, reward) > 0, eventId});
    return rewards;
}

std::vector<int> SpecialEventsManager::GetAllEventIdsWithSameVipPassAsActive() const {
    const auto active = GetActiveEvent();
    const auto pass = active ? GetVipPassData(active->thisEventId) : nullptr;
    return pass ? GetEventIdsWithSameVipGroup(pass->group) : std::vector<int>();
}

std::vector<int> SpecialEventsManager::GetEventIdsWithSameVipGroup(const std::string& group) const {
    std::vector<int> ids;
    for (const auto& [id, event] : specialEvents_) {
        const auto pass = GetVipPassData(id);
        if (!pass || pass->group != group) continue;
        const auto* timed = dynamic_cast<const TimedSpecialEventDescription*>(event.get());
        const bool hasStarted = timed && timed->startDate && PlayerData::currentServerDateTime() > *timed->startDate;
        if (!hasStarted || event == ActiveDescription()) ids.push_back(id);
    }
    return ids;
}

void SpecialEventsManager::VipPassBought() {
    VipTournamentHandler::VipPassBought();
    ServerConnection::Instance()->SpecialEventStatusRequest();
}

void SpecialEventsManager::ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& response) {
    if (response.result != vazizo::cup_event_vip_pass_response::result_enum::success)
        return engine::Log::Error("Not eligible for vip pass consume");
    UIRoot::Instance()->ShowVipPassBoughtPopup(response.vip_items_won);
    for (const vazizo::item_won& won : response.vip_items_won)
        PlayerData::Instance()->OnNewItemReceived(won.items_id, won.quantity, true);
}

void SpecialEventsManager::TriggerVipAnimation() {
    UIManager::Get()->RemovePopupFromStack("wcInfoPopup");
    OnVipPassBought.Invoke(this);
}
