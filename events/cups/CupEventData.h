#pragma once
// The current run in a cup event and its match, as analytics report them. They call a run an attempt.
#include <cstdint>
#include <string>
#include <string_view>

#include "events/types.h"

class ActiveEventState;

class CupEventData {
public:
    struct CoreData {
        std::string EventId;
        int AttemptsCount = 0;

        void Clear() { *this = {}; }
    };

    struct MatchData {
        bool IsBotMatch = false;
        int CurrentStageId = 0;
        int CurrentStage = 0;  // its position in the event, from 1
        bool IsFreeKicks = false;
        bool Won = false;
        SpecialEventCup WonCup = SpecialEventCup::None;
        std::string MatchId;

        void Clear() { *this = {.CurrentStageId = CurrentStageId, .MatchId = MatchId}; }
    };

    CoreData coreData;
    MatchData matchData;
    bool isWaitingToBeStarted = false;  // the run's start is still to be reported
    bool startedForFree = false;
    bool isPlayingMatch = false;
    uint64_t VirtualPurchaseEventId = 0;  // of the purchase that paid for the run

    void Clear();
    void ClearStartData();
    void OnCupEventStart_Free();
    void OnCupEventStart_VirtualPurchase(uint64_t purchaseEventId);
    void SetCoreData(const std::string& eventId, int attempts) { coreData = {eventId, attempts}; }
    void OnStartEventPosted();

    // For a match outside of an event, the first three only clear matchData.
    void OnMatchMakingStart(bool isFreeKicks);
    void OnBotMatchStart(std::string_view matchId);
    void OnMatchMakingEnd(std::string_view matchId);
    void OnCupEventMatchFinished(bool won);
    void OnCupEventMatchPosted();

    static const ActiveEventState* ActiveEvent();  // nullptr if it has no description
    static int GetCurrentStageId();                // 0 while no run is going on
    static int GetCurrentStage(int stageId);       // from 1; 0: the event has no such stage
    static SpecialEventCup GetWonCupInCupEventStage(int stageId);

private:
    bool IsEventMatch();
    void SetUpMatch(std::string_view matchId);
};
