#pragma once
// The lucky shot, and the fixed answers that some requests need for the game to go on.
#include "protocol/forward.h"

struct OfflineBackendState;

class OfflineParityService {
public:
    explicit OfflineParityService(OfflineBackendState& state) : state_(state) {}

    void HandleClientTrigger(int uid);
    void HandleUpgradeGuest();

    void HandleLuckyShotUpdate();
    void HandleMinigameRequest();  // announces a shot: decides whether it is free, and which prizes it can win
    void HandleMinigameResult(const vazizo::minigame_result* shot);
    void HandleLuckyShotConsolation();

private:
    OfflineBackendState& state_;
    bool luckyShotPending_ = false;
    bool pendingShotWasFree_ = false;
    int pendingPrizeSetId_ = 0;
};
