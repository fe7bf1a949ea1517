#include "events/SpecialEventDescription.h"

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/CostData.h"
#include "engine/base/Text.h"
#include "events/SpecialEventLoopPrizeParser.h"

// --- A stage

const SpecialEventPrize& SpecialEventStageDescription::LastRead::For(const std::string& table, int attemptCount,
                                                                     int level) {
    if (!rewards || attemptCounter != attemptCount || playerLevel != level)
        *this = {SpecialEventLoopPrizeParser::GetPrizeFromConfiguration(table, attemptCount, level), attemptCount,
                 level};
    return rewards;
}

SpecialEventPrize SpecialEventStageDescription::GetRewards(int attemptCount, int playerLevel) const {
    return rewards_.For(rewardId, attemptCount, playerLevel);
}

SpecialEventPrize SpecialEventStageDescription::GetVipRewards(int attemptCount, int playerLevel) const {
    return vipRewards_.For(vipRewardId, attemptCount, playerLevel);
}

bool SpecialEventStageDescription::HasAnyPrize(int attemptCount, int playerLevel) const {
    return MayHavePrize() && GetRewards(attemptCount, playerLevel);
}

bool SpecialEventStageDescription::HasAnyVipPrize(int attemptCount, int playerLevel) const {
    return MayHavePrize() && GetVipRewards(attemptCount, playerLevel);
}

int SpecialEventStageDescription::CompareTo(const SpecialEventStageDescription* other) const {
    if (!other) return 1;
    return (stagePosition > other->stagePosition) - (stagePosition < other->stagePosition);
}

std::string SpecialEventStageDescription::ToString() const {
    return engine::Str("Stage ", stageId, " at ", stagePosition, ", cup ", engine::NameOf(cup), ", prize ", prizeId);
}

// --- An event

std::shared_ptr<SpecialEventStageDescription> SpecialEventDescription::GetStageById(int stageId) const {
    for (const auto& stage : stages)
        if (stage->stageId == stageId) return stage;
    if (stageId == 0) return nullptr;
    auto pastTheLast = std::make_shared<SpecialEventStageDescription>();
    pastTheLast->stagePosition = static_cast<int>(stages.size());
    return pastTheLast;
}

std::shared_ptr<SpecialEventStageDescription> SpecialEventDescription::GetStageByPosition(int position) const {
    return position >= 0 && position < std::ssize(stages) ? stages[position] : nullptr;
}

int SpecialEventDescription::GetTicketCost() const {
    return ConfigurationManager::Instance()->GetProductCost(ticketProductId).cost;
}

std::string SpecialEventDescription::ToString() const {
    return engine::Str("Event ", id, " (", nameId, "), ", stages.size(), " stages, ", numberOfLifes, " lives");
}

bool TimedSpecialEventDescription::HasBeenVisibleForUsers() const {
    return startDate && PlayerData::currentServerDateTime() >
                            *startDate + engine::TimeSpan::FromSeconds(hoursBeforeBotCanDisplayCup * 3600.0);
}
