// Matchmaking, matches and practice, and the cup events that matches may belong to.
#include "analytics/AnalyticsRecords.h"
#include "analytics/ParametersBuilder.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "engine/scene/Time.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "match/StateData.h"

using namespace engine;

// ---- Matchmaking

void VazizoAnalyticsEvents::OnMatchMakingStart(bool isFreeKicks, int tierId) {
    records_->matchMaking = {.isFreeKicks = isFreeKicks, .tierId = tierId, .startTime = Time::SinceStartup()};
    records_->cupEvent.OnMatchMakingStart(isFreeKicks);
}

void VazizoAnalyticsEvents::OnMatchMakingRematch() {
    OnMatchMakingStart(records_->matchMaking.isFreeKicks, records_->matchMaking.tierId);
    records_->matchMaking.isRematch = true;
}

void VazizoAnalyticsEvents::OnMatchMakingEnd(Text result, Text matchId) {
    if (!matchId.empty()) records_->matchMaking.matchId = matchId;
    records_->cupEvent.OnMatchMakingEnd(matchId);
    ParametersBuilder({{"result", result}, {"match_id", matchId}})
        .AddMatchMakingParams(records_->matchMaking)
        .Post("match_making_result");
}

void VazizoAnalyticsEvents::OnBotMatchStart(Text motivation, Text matchId) {
    records_->matchMaking.botMotivation = motivation;
    records_->matchMaking.matchId = matchId;
    records_->cupEvent.OnBotMatchStart(matchId);
}

// ---- The match

void VazizoAnalyticsEvents::OnGameStart(GameType type, GameStartFlags gameStartFlags, const TierData& tierData) {
    bool isAgainstBot = static_cast<int>(gameStartFlags) & static_cast<int>(GameStartFlags::AgainstBot);
    records_->match = {.isRunning = true,
                       .isAgainstBot = isAgainstBot,
                       .gameType = NameOf(type),
                       .tierId = tierData.id,
                       .startTime = Time::SinceStartup()};
}

void VazizoAnalyticsEvents::OnMatchEnded(Text type) {
    if (!std::exchange(records_->match.isRunning, false)) return;
    ParametersBuilder event({{"end_reason", type}, {"match_id", std::exchange(records_->matchMaking.matchId, {})}});
    event.AddMatchParams(records_->match);
    if (records_->match.isAgainstBot) event.AddBotMatchParams(records_->matchMaking);
    event.Post("match");
}

void VazizoAnalyticsEvents::OnBotMatchEnded() {
    OnMatchEnded("normal");
}

void VazizoAnalyticsEvents::OnMatchAborted() {
    OnMatchEnded("aborted");
}

void VazizoAnalyticsEvents::OnMatchReplay() {
    ++records_->match.replays;
}

void VazizoAnalyticsEvents::OnMatchShot(bool isPlayer, const ShotData& shotData) {
    MatchRecord::Side& side = records_->match.Of(isPlayer);
    ++side.shots;
    side.tricks += shotData.isSpecial;
    side.strengthOfShots += shotData.strength;
}

void VazizoAnalyticsEvents::OnMatchShotSaved(bool isPlayer, float strength) {
    ++records_->match.Of(isPlayer).saves;
    records_->match.Of(isPlayer).strengthOfSaved += strength;
}

void VazizoAnalyticsEvents::OnKicksGoal(bool isPlayer, float strength) {
    ++records_->match.Of(isPlayer).goals;
    records_->match.Of(isPlayer).strengthOfGoals += strength;
}

void VazizoAnalyticsEvents::OnKicksMiss(bool isPlayer, const ShotData& shotData) {
    ++records_->match.Of(isPlayer).misses;
    records_->match.Of(isPlayer).strengthOfMisses += shotData.strength;
}

void VazizoAnalyticsEvents::OnMatchTargetHit(bool isPlayer) {
    records_->match.player.targetHits += isPlayer;
}

void VazizoAnalyticsEvents::OnMatchTargetMiss(bool isPlayer) {
    records_->match.player.targetMisses += isPlayer;
}

void VazizoAnalyticsEvents::OnMatchWallHit(bool isPlayer) {
    records_->match.player.wallHits += isPlayer;
}

void VazizoAnalyticsEvents::OnKicksSpecialMovePrepared(Vazizo::specialMoves specialMove) {
    if (records_->match.isRunning) records_->match.specialMoves.push_back(static_cast<int>(specialMove));
}

void VazizoAnalyticsEvents::OnKicksTooEarly() {
    ++records_->match.keeper.tooEarly;
}

void VazizoAnalyticsEvents::OnKicksTooLate() {
    ++records_->match.keeper.tooLate;
}

void VazizoAnalyticsEvents::OnKicksTooHigh() {
    ++records_->match.keeper.tooHigh;
}

void VazizoAnalyticsEvents::OnKicksTooLow() {
    ++records_->match.keeper.tooLow;
}

void VazizoAnalyticsEvents::OnKicksWrongDirection() {
    ++records_->match.keeper.wrongDirection;
}

void VazizoAnalyticsEvents::OnPracticeBegin() {
    records_->match = {};
    records_->practiceStartTime = Time::SinceStartup();
}

void VazizoAnalyticsEvents::OnPracticeEnd() {
    if (auto start = std::exchange(records_->practiceStartTime, std::nullopt))
        ParametersBuilder({{"shots", records_->match.player.shots}}).AddDuration(*start).Post("practice");
}

// ---- Cup events

static constexpr const char* kCupEventProgress = "cup_event_progress";

void VazizoAnalyticsEvents::OnCupEventStart_Free() {
    records_->cupEvent.OnCupEventStart_Free();
}

void VazizoAnalyticsEvents::OnCupEventStart_VirtualPurchase(uint64_t purchaseEventId) {
    records_->cupEvent.OnCupEventStart_VirtualPurchase(purchaseEventId);
}

void VazizoAnalyticsEvents::OnCupEventServerUpdate() {
    const ActiveEventState* state = CupEventData::ActiveEvent();
    if (!state) return;
    CupEventData& record = records_->cupEvent;
    record.SetCoreData(state->thisEvent->nameId, state->attemptCount);
    if (!record.isWaitingToBeStarted) return;
    ParametersBuilder().AddCupEventStartParams(record).Post(kCupEventProgress);
    record.OnStartEventPosted();
}

void VazizoAnalyticsEvents::OnCupEventMatchFinished(bool won) {
    CupEventData& record = records_->cupEvent;
    if (!record.isPlayingMatch || !*GameManager::isInSpecialEventMode) return;
    record.OnCupEventMatchFinished(won);
    ParametersBuilder().AddCupEventMatchParams(record).Post(kCupEventProgress);

    const ActiveEventState* state = CupEventData::ActiveEvent();
    if (state && ((won && state->IsCompleted()) || state->currentProgress.lifesRemaining == 0)) {
        ParametersBuilder().AddCupEventEndParams(record).Post(kCupEventProgress);
        record.Clear();
    }
    record.OnCupEventMatchPosted();
}
