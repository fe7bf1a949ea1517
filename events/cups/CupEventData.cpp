#include "events/cups/CupEventData.h"

#include <algorithm>

#include "app/GameManager.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"

// ---- Starting a run

void CupEventData::Clear() {
    coreData.Clear();
    ClearStartData();
    OnCupEventMatchPosted();
}

void CupEventData::ClearStartData() {
    isWaitingToBeStarted = startedForFree = false;
    VirtualPurchaseEventId = 0;
}

void CupEventData::OnCupEventStart_Free() {
    Clear();
    isWaitingToBeStarted = startedForFree = true;
}

void CupEventData::OnCupEventStart_VirtualPurchase(uint64_t purchaseEventId) {
    Clear();
    isWaitingToBeStarted = true;
    VirtualPurchaseEventId = purchaseEventId;
}

void CupEventData::OnStartEventPosted() {
    matchData.Clear();
    ClearStartData();
}

// ---- The run's matches

bool CupEventData::IsEventMatch() {
    if (!*GameManager::isInSpecialEventMode) matchData.Clear();
    return *GameManager::isInSpecialEventMode;
}

void CupEventData::SetUpMatch(std::string_view matchId) {
    isPlayingMatch = true;
    matchData.MatchId = matchId;
    matchData.CurrentStageId = GetCurrentStageId();
    matchData.CurrentStage = GetCurrentStage(matchData.CurrentStageId);
}

void CupEventData::OnMatchMakingStart(bool isFreeKicks) {
    if (IsEventMatch()) matchData.IsFreeKicks = isFreeKicks;
}

void CupEventData::OnBotMatchStart(std::string_view matchId) {
    if (!IsEventMatch()) return;
    matchData.IsBotMatch = true;
    SetUpMatch(matchId);
}

void CupEventData::OnMatchMakingEnd(std::string_view matchId) {
    if (IsEventMatch() && !matchData.IsBotMatch) SetUpMatch(matchId);
}

void CupEventData::OnCupEventMatchFinished(bool won) {
    matchData.Won = won;
    matchData.WonCup = won ? GetWonCupInCupEventStage(matchData.CurrentStageId) : SpecialEventCup::None;
}

void CupEventData::OnCupEventMatchPosted() {
    matchData.Clear();
    isPlayingMatch = false;
}

// ---- The active event

const ActiveEventState* CupEventData::ActiveEvent() {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    const ActiveEventState* state = events ? events->activeSpecialEvent.get() : nullptr;
    return state && state->thisEvent ? state : nullptr;
}

int CupEventData::GetCurrentStageId() {
    const ActiveEventState* state = ActiveEvent();
    return state && state->isPlaying ? state->currentProgress.currentStageId : 0;
}

int CupEventData::GetCurrentStage(int stageId) {
    const ActiveEventState* state = ActiveEvent();
    if (!state) return 0;
    const auto& stages = state->thisEvent->stages;
    auto found = std::ranges::find(stages, stageId, &SpecialEventStageDescription::stageId);
    return found == stages.end() ? 0 : 1 + static_cast<int>(found - stages.begin());
}

SpecialEventCup CupEventData::GetWonCupInCupEventStage(int stageId) {
    int place = GetCurrentStage(stageId);
    if (place == 0) return SpecialEventCup::None;
    const SpecialEventStageDescription& stage = *ActiveEvent()->thisEvent->stages[place - 1];
    return ActiveEvent()->StageHasAnyPrize(stage.stagePosition, false) ? stage.cup : SpecialEventCup::None;
}
