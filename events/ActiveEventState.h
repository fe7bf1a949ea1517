#pragma once
// Where the player stands in one special event, as the server has last told.
#include <memory>
#include <vector>

#include "engine/scene/Event.h"

struct SpecialEventDescription;

struct ActiveEventProgress {
    int currentStageId = 0;  // to be played next; 0: none
    unsigned lifesRemaining = 0;
};

class ActiveEventState {
public:
    std::shared_ptr<SpecialEventDescription> thisEvent;  // none until it is configured
    bool isPlaying = false;                              // a run is going on
    ActiveEventProgress currentProgress;
    int attemptCount = 0;

    bool IsCompleted() const;  // every stage was passed
    bool StageHasAnyPrize(int position, bool usePrev) const;
    bool IsInLastChanceState() const;

    void FireOnEventEnd();

    int thisEventId = 0;
    ActiveEventProgress previousProgress;  // before the last match
    bool wasPlayingInLastSession = false;
    bool CanRefillLife = false;  // for a video
    engine::Event<ActiveEventState*> OnEventStateUpdated;
    bool IsInOngoingState(bool checkUiEnd) const;
    bool IsInUIEndedState() const;
    std::vector<int> allowedTierIds;
    int customFee = 0, customPrize = 0;  // coins, of each match
};
