#include "events/ActiveEventState.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventLoopPrizeParser.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "protocol/cup_event_status_data.h"

// --- Data from the server

ActiveEventState::ActiveEventState(const Status& status)
    : thisEventId(status.current_chapter_id),
      isPlaying(status.is_playing),
      wasPlayingInLastSession(status.is_playing),
      currentProgress{status.current_stage_id, status.lives, status.winnings_count, status.vip_winnings_count} {
    TakeTerms(status);
    SetTimers(status);
}

void ActiveEventState::SetData(const Status& status) {
    wasPlayingInLastSession |= isPlaying;
    isPlaying = status.is_playing;
    TakeProgress(status);
    TakeTerms(status);
    if (wasCompletedInLastSession == false && IsCompleted()) {
        wasCompletedInLastSession = true;
        SpecialEventsManager::Get()->SetSessionsFromLastCupWinning(0);
    }
}

void ActiveEventState::TakeProgress(const Status& status) {
    const bool isSame =
        currentProgress.Is(status.current_stage_id, status.lives, status.winnings_count, status.vip_winnings_count);
    if (isSame && previousProgress && previousProgress->currentStageId != 0) return;
    previousProgress = std::make_shared<ActiveEventProgress>(currentProgress);
    earlier_ = {currentProgress, maxStageReached};
    currentProgress.SetData(status.current_stage_id, status.lives, status.winnings_count, status.vip_winnings_count);

    const bool won = previousProgress->currentStageId < currentProgress.currentStageId;
    const bool lost = currentProgress.lifesRemaining < previousProgress->lifesRemaining;
    if (auto* analytics = VazizoAnalyticsEvents::Instance(); analytics && (won || lost))
        analytics->OnCupEventMatchFinished(won);
}

void ActiveEventState::TakeTerms(const Status& status) {
    allowedTierIds = status.allowed_tier_ids;
    customFee = status.custom_fee;
    customPrize = status.custom_prize;
    freeTicketAvalable = status.free_ticket_available;
    maxStageReached = status.max_stage_id;
    lastStageReached = status.previous_stage_id;
    attemptCount = status.attempt_count;
    playerStartLevel = status.start_level;
    if (playerStartLevel < 1) playerStartLevel = PlayerData::Instance()->userData.Level();
}

void ActiveEventState::SetTimers(const Status& status) {
    secsToComingSoon = static_cast<float>(status.secs_to_coming_soon);
    secsToStart = static_cast<float>(status.secs_to_start);
    secsToEnd = static_cast<float>(status.secs_to_end);
    secsToEndSession = static_cast<float>(status.secs_to_end_session);
    secsToUIEnd = static_cast<float>(status.secs_to_ui_end);
    secsToLastContinue = static_cast<float>(status.secs_to_last_continue);
    OnEventStateUpdated.Invoke(this);
}

// --- Time

// Returns whether the countdown has just ended.
static bool CountDown(float& seconds, float elapsed) {
    const bool wasRunning = seconds > 0;
    if (seconds > -1) seconds -= elapsed;
    return wasRunning && seconds <= 0;
}

void ActiveEventState::UpdateTimers(float elapsed) {
    const bool wasVisible = IsVisible(), wasToStart = secsToStart >= 0;
    for (float* seconds : {&secsToComingSoon, &secsToStart, &secsToEnd}) CountDown(*seconds, elapsed);
    const bool entryEnds = CountDown(secsToEndSession, elapsed);
    const bool screensEnd = CountDown(secsToUIEnd, elapsed);
    const bool runsEnd = CountDown(secsToLastContinue, elapsed);
    if (!wasVisible && !IsVisible()) return;

    if ((wasToStart && secsToStart < 0) || (entryEnds && !isPlaying)) return RequestStatus();
    if (!entryEnds && !screensEnd && !runsEnd && isPlaying == wasPlayingInLastSession) return;
    OnEventStateUpdated.Invoke(this);
    if (runsEnd) return RequestStatus();
    wasPlayingInLastSession |= isPlaying;
}

void ActiveEventState::RequestStatus() {
    SpecialEventsManager::Get()->pendingActiveEvent = shared_from_this();
    if (ServerConnection* connection = ServerConnection::Instance()) connection->SpecialEventStatusRequest();
}

// --- Phases

bool ActiveEventState::HasFixedLenth() const {
    return thisEvent && thisEvent->hasFixedLength;
}

bool ActiveEventState::RunOutlastsEntry() const {
    return !HasFixedLenth() && (isPlaying || wasPlayingInLastSession);
}

bool ActiveEventState::IsInOngoingState(bool forUI) const {
    if (secsToStart >= 0) return false;
    return forUI && HasFixedLenth() ? secsToUIEnd > 0 : secsToEndSession > 0 || RunOutlastsEntry();
}

bool ActiveEventState::IsInUIEndedState() const {
    return HasFixedLenth() && secsToStart < 0 && secsToUIEnd <= 0 && secsToEndSession > 0;
}

bool ActiveEventState::IsInLastChanceState() const {
    return secsToStart < 0 && secsToEndSession <= 0 && RunOutlastsEntry();
}

bool ActiveEventState::IsCompleted() const {
    return thisEvent && currentProgress.currentStageId > 0 &&
           thisEvent->GetStageById(currentProgress.currentStageId)->stagePosition == std::ssize(thisEvent->stages);
}

bool ActiveEventState::ShouldBeShownEvenIfCompleted() const {
    return !IsWonForGood() || keepVisibleForSessions >= SpecialEventsManager::Get()->GetSessionsFromLastCupWinning();
}

bool ActiveEventState::IsVisible() const {
    return secsToComingSoon < 0 && secsToLastContinue > 0 &&
           (secsToStart >= 0 || secsToEndSession > 0 || RunOutlastsEntry()) && ShouldBeShownEvenIfCompleted();
}

// --- Prizes

const ActiveEventProgress& ActiveEventState::Progress(bool usePrev) const {
    return usePrev && earlier_ ? earlier_->progress : currentProgress;
}

const SpecialEventStageDescription* ActiveEventState::StageAt(int position) const {
    return thisEvent ? thisEvent->GetStageByPosition(position).get() : nullptr;
}

// The stage, or nullptr if it no longer pays: a stage that an earlier run has passed gives its prize again only in an
// endless event.
const SpecialEventStageDescription* ActiveEventState::StageThatStillPays(int position, bool usePrev) const {
    const Stage* stage = StageAt(position);
    const int furthest = usePrev && earlier_ ? earlier_->maxStageReached : maxStageReached;
    if (!stage || isEndless || furthest <= 0) return stage;
    return position < thisEvent->GetStageById(furthest)->stagePosition ? nullptr : stage;
}

int ActiveEventState::Counter(int position, PrizeTest isPrizeStage,
                              const ActiveEventProgress::Counters& counters) const {
    const auto counts = [&](const auto& stage) {
        return (*stage.*isPrizeStage)(0, SpecialEventLoopPrizeParser::kDefaultLevel);
    };
    const Stage* stage = StageAt(position);
    if (!stage || !counts(stage)) return -1;
    const auto index = std::count_if(thisEvent->stages.begin(), thisEvent->stages.begin() + position, counts);
    return index < std::ssize(counters) ? counters[index] : 0;
}

int ActiveEventState::GetCounterForStagePosition(int position, bool usePrev) const {
    return Counter(position, &Stage::HasAnyPrize, Progress(usePrev).rewardCollectedCounters);
}

int ActiveEventState::GetCounterForStagePositionVip(int position, bool usePrev, bool checkVipPass) const {
    const int counter = Counter(position, &Stage::HasAnyVipPrize, Progress(usePrev).vipRewardCollectedCounters);
    return counter > 0 && checkVipPass && !SpecialEventsManager::Get()->HasVipPass(thisEventId) ? 0 : counter;
}

bool ActiveEventState::StageHasAnyPrize(int position, bool usePrev) const {
    const Stage* stage = StageThatStillPays(position, usePrev);
    return stage && stage->HasAnyPrize(GetCounterForStagePosition(position, usePrev), playerStartLevel);
}

bool ActiveEventState::HasVipPrizeAt(int position, bool usePrev, int attempt) const {
    const Stage* stage = StageThatStillPays(position, usePrev);
    return stage && stage->HasAnyVipPrize(attempt, playerStartLevel);
}

bool ActiveEventState::StageHasAnyVipPrize(int position, bool usePrev) const {
    return HasVipPrizeAt(position, usePrev, GetCounterForStagePositionVip(position, usePrev, true));
}

bool ActiveEventState::StageHasAnyVipPrizeDefault(int position, bool usePrev) const {
    return HasVipPrizeAt(position, usePrev, 0);
}

bool ActiveEventState::StageHasAnyVipPrizePrevious(int position, bool usePrev) const {
    return HasVipPrizeAt(position, usePrev, GetCounterForStagePositionVip(position, usePrev, true) - 1);
}

bool ActiveEventState::ShouldReceiveCup(int position, bool usePrev) const {
    return StageHasAnyPrize(position, usePrev) && GetCounterForStagePosition(position, usePrev) == 0;
}

SpecialEventPrize ActiveEventState::GetRewards(int position, bool usePrev) const {
    const Stage* stage = StageAt(position);
    return stage ? stage->GetRewards(GetCounterForStagePosition(position, usePrev), playerStartLevel) : std::nullopt;
}

SpecialEventPrize ActiveEventState::VipRewardsAt(int position, int attempt) const {
    const Stage* stage = StageAt(position);
    return stage ? stage->GetVipRewards(attempt, playerStartLevel) : std::nullopt;
}

SpecialEventPrize ActiveEventState::GetVipRewards(int position, bool usePrev) const {
    return VipRewardsAt(position, GetCounterForStagePositionVip(position, usePrev, true));
}

SpecialEventPrize ActiveEventState::GetVipRewardsPrev(int position, bool usePrev) const {
    return VipRewardsAt(position, GetCounterForStagePositionVip(position, usePrev, true) - 1);
}

std::string ActiveEventState::ToString() const {
    return engine::Str("Event ", thisEventId, isPlaying ? ", playing" : "", ", stage ", currentProgress.currentStageId,
                       ", ", currentProgress.lifesRemaining, " lives, starts in ", secsToStart, ", ends in ",
                       secsToEnd);
}
