#pragma once
// The player's state in one special event, as the server last sent it. The event's phase is not stored: it follows from
// six countdowns. When one ends and only the server knows what comes next, the state asks the server.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "economy/bags/BagsProduct.h"
#include "engine/scene/Event.h"
#include "events/ActiveEventProgress.h"
#include "events/SpecialEventReward.h"
#include "protocol/user_info_update.h"

struct SpecialEventDescription;
struct SpecialEventStageDescription;

class ActiveEventState : public std::enable_shared_from_this<ActiveEventState> {
public:
    using Status = vazizo::cup_event_status_data;

    engine::Event<ActiveEventState*> OnEventStateUpdated;  // new data, or a new phase
    engine::Event<ActiveEventState*> OnEventEnd;           // the server says that it is over, or replaced

    int thisEventId = 0;
    std::shared_ptr<SpecialEventDescription> thisEvent;  // nullptr until it is configured
    bool isPlaying = false;                              // a run is going on
    bool wasPlayingInLastSession = false;                // a run goes on, or no screen has shown its end yet
    std::optional<bool> wasCompletedInLastSession;       // nullopt until it is configured
    ActiveEventProgress currentProgress;
    std::shared_ptr<ActiveEventProgress> previousProgress;  // before the last change; nullptr until the first
    std::optional<std::vector<BagsProduct>> lastCupReward;  // nullopt until a prize is won
    std::vector<vazizo::user_info_update> lastVipReward;
    std::vector<int> allowedTierIds;
    int customFee = 0, customPrize = 0;             // coins, of each match
    int maxStageReached = 0, lastStageReached = 0;  // stage ids

    // Seconds. A countdown stops at -1 or below.
    float secsToComingSoon = 0, secsToStart = 0;
    float secsToEnd = 0;           // until play ends
    float secsToEndSession = 0;    // until entry closes
    float secsToUIEnd = 0;         // until the screens show it as ended
    float secsToLastContinue = 0;  // until runs that have begun end too

    bool freeTicketAvalable = false;
    int keepVisibleForSessions = 3;  // once it is completed
    int attemptCount = 0;            // runs that were begun
    int playerStartLevel = 0;        // level that decides the prizes
    bool CanRefillLife = false;      // by watching a video
    bool isEndless = false;

    ActiveEventState() = default;
    explicit ActiveEventState(const Status& status);

    void SetData(const Status& status);  // all but id and countdowns; doesn't invoke OnEventStateUpdated
    void SetTimers(const Status& status);
    void UpdateTimers(float elapsed);
    void FireOnEventEnd() { OnEventEnd.Invoke(this); }

    void SetCupReward(const std::vector<BagsProduct>& cards) { lastCupReward = cards; }
    const std::optional<std::vector<BagsProduct>>& GetLastCupReward() const { return lastCupReward; }
    void SetVipReward(const std::vector<vazizo::user_info_update>& goods) { lastVipReward = goods; }
    const std::vector<vazizo::user_info_update>& GetLastVipReward() const { return lastVipReward; }

    bool IsEndless() const { return isEndless; }
    void SetIsEndless(bool endless) { isEndless = endless; }
    bool HasFixedLenth() const;  // it ends for everybody at once
    bool IsPlaying() const { return isPlaying; }
    bool WasPlayingBefore() const { return wasPlayingInLastSession; }
    void ResetWasPlayingState() { wasPlayingInLastSession = false; }
    int MaxStageReached() const { return maxStageReached; }

    // ==== Phases

    bool IsInComingSoonState() const { return secsToComingSoon < 0 && secsToStart >= 0; }
    bool IsInOngoingState(bool forUI) const;
    bool IsInUIEndedState() const;
    bool IsInLastChanceState() const;  // a run goes on though nobody can enter any more
    bool CanContinue() const { return secsToStart < 0 && secsToEnd < 0 && secsToLastContinue >= 0; }
    bool IsNotificable() const { return secsToStart > 0; }
    bool IsCompleted() const;                                          // every stage was passed
    bool IsWonForGood() const { return IsCompleted() && !isEndless; }  // nothing is left to play
    bool ShouldBeShownEvenIfCompleted() const;
    bool IsVisible() const;
    bool ShouldShowProgress() const { return previousProgress && !previousProgress->Equals(&currentProgress); }

    // ==== Prizes, by a stage's position. With `usePrev` as they stood before the last change.

    int GetCounterForStagePosition(int position, bool usePrev) const;  // how often it was collected; -1: no prize
    int GetCounterForStagePositionVip(int position, bool usePrev, bool checkVipPass) const;
    bool StageHasAnyPrize(int position, bool usePrev) const;
    bool StageHasAnyVipPrize(int position, bool usePrev) const;
    bool StageHasAnyVipPrizeDefault(int position, bool usePrev) const;   // for its first collection
    bool StageHasAnyVipPrizePrevious(int position, bool usePrev) const;  // for its last collection
    bool ShouldReceiveCup(int position, bool usePrev) const;             // only for the first collection
    SpecialEventPrize GetRewards(int position, bool usePrev) const;
    SpecialEventPrize GetVipRewards(int position, bool usePrev) const;
    SpecialEventPrize GetVipRewardsPrev(int position, bool usePrev) const;

    std::string ToString() const;

private:
    using Stage = SpecialEventStageDescription;
    using PrizeTest = bool (Stage::*)(int attemptCount, int playerLevel) const;

    void TakeTerms(const Status& status);
    void TakeProgress(const Status& status);
    void RequestStatus();
    bool RunOutlastsEntry() const;
    const ActiveEventProgress& Progress(bool usePrev) const;
    const Stage* StageAt(int position) const;
    const Stage* StageThatStillPays(int position, bool usePrev) const;
    int Counter(int position, PrizeTest isPrizeStage, const ActiveEventProgress::Counters& counters) const;
    bool HasVipPrizeAt(int position, bool usePrev, int attempt) const;
    SpecialEventPrize VipRewardsAt(int position, int attempt) const;

    // What decided the prizes before the last change. previousProgress can't be used for that: the progress
    // panel overwrites it when its animation starts, and hands out the prizes later.
    struct Earlier {
        ActiveEventProgress progress;
        int maxStageReached = 0;
    };
    std::optional<Earlier> earlier_;
};
