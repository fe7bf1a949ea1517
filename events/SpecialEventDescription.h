#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/DateTime.h"
#include "events/SpecialEventReward.h"
#include "events/types.h"

struct SpecialEventStageDescription {
    int stageId = 0;
    int stagePosition = 0;  // from 0; stages are sorted by it
    SpecialEventCup cup = SpecialEventCup::None;
    std::string prizeId;   // empty: no prize
    std::string rewardId;  // id of the rows of "cupEventsStagePrizes" that list its prizes
    std::string vipRewardId;

    // `attemptCount`: how often the player has collected this stage's prize.
    SpecialEventPrize GetRewards(int attemptCount, int playerLevel) const;
    SpecialEventPrize GetVipRewards(int attemptCount, int playerLevel) const;
    bool HasAnyPrize(int attemptCount, int playerLevel) const;
    bool HasAnyVipPrize(int attemptCount, int playerLevel) const;
    int CompareTo(const SpecialEventStageDescription* other) const;
    std::string ToString() const;

private:
    struct LastRead {
        SpecialEventPrize rewards;
        int attemptCounter = 0, playerLevel = 0;

        const SpecialEventPrize& For(const std::string& table, int attemptCount, int level);
    };
    bool MayHavePrize() const { return !prizeId.empty() || cup != SpecialEventCup::None; }

    mutable LastRead rewards_, vipRewards_;
};

// A cup that lasts for some time: stages in their order, lives, a ticket.
struct SpecialEventDescription {
    virtual ~SpecialEventDescription() = default;

    int id = 0;
    std::string nameId, otherNameId;  // text keys
    std::string assetBundlePackageName;
    std::string cupTypeName;
    int myCupItemId = 0;  // the cup that the player owns once it is won
    int numberOfLifes = 0;
    std::vector<std::shared_ptr<SpecialEventStageDescription>> stages;
    std::string ticketProductId;
    std::string enterPopupDescription, customEnterLabel;
    std::string customEventTag, customEventTagFallback;  // choose the event's own pages
    std::string extraDataPackageName;
    std::string customEventTitle;
    int minEntryLevel = 0;
    std::string scoreboardId;
    bool isEndless = false;
    bool hasFixedLength = false;
    int waitingResultsMinRandomTime = 60;  // seconds
    int waitingResultsMaxRandomTime = 600;
    std::string vipId;  // empty: no VIP pass

    // Notices around the end of the event
    std::string endPushTextId, afterEndPushTextId;
    int beforeEndNotifHours = 13;
    int beforeEndMaxPrevSecs = 0;  // this and the next two are never negative
    int afterEndNotifHours = 0;
    int afterEndDelaySecs = 0;

    // nullptr for 0. For any other id that the event doesn't have, a stage past the last one.
    std::shared_ptr<SpecialEventStageDescription> GetStageById(int stageId) const;
    std::shared_ptr<SpecialEventStageDescription> GetStageByPosition(int position) const;  // or nullptr
    int GetTicketCost() const;
    std::string ToString() const;
};

// Dates are in UTC.
struct TimedSpecialEventDescription : SpecialEventDescription {
    std::string startPushTextId;
    std::optional<engine::DateTime> startNotifCustomDate;
    std::string startNotifTime;  // hours:minutes
    std::optional<engine::DateTime> startDate;
    int hoursBeforeBotCanDisplayCup = 12;
    int startNotifMaxDelaySec = 1800;

    bool HasStartingTimeDefined() const { return startDate.has_value(); }
    bool HasBeenVisibleForUsers() const;  // long enough for a bot to have its cup
};

struct CustomSpecialEventDescription : SpecialEventDescription {};
