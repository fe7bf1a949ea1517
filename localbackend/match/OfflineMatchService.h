#pragma once
// Finds a bot when the player enters the queue, takes the fee, and records the result. FakeServer runs the match.
#include <optional>
#include <string_view>

#include "engine/scene/Routine.h"
#include "localbackend/economy/OfflineTimedBagRewardHelper.h"
#include "protocol/forward.h"

namespace engine {
class Component;
}

class OfflineMatchService {
public:
    // `routineHost` runs the delay before a match. Without a host, the match starts at once.
    OfflineMatchService(OfflineBackendState& state, engine::Component* routineHost)
        : state_(state), routineHost_(routineHost) {}

    void HandleEnterGameQueue(const vazizo::enter_game_queue_request& data);
    void HandleLeaveGameQueue();  // costs nothing until the match is announced
    void SendBotMatchStart(const vazizo::enter_game_queue_request& data);
    void HandleBotMatchEnd(const vazizo::bot_match_end* data);

    int ResolveEntryFee(const vazizo::enter_game_queue_request& data) const;
    static int ResolveRoomTierId(const vazizo::enter_game_queue_request& data);
    static int ResolveProgressionTierId(const vazizo::enter_game_queue_request& data);  // the room's league
    static std::string_view ResolveNonCareerBotDifficulty(int progressionTierId);
    std::optional<int> ResolveCareerStageId(const vazizo::bot_match_end& data) const;
    bool IsCareerBotMatch(const vazizo::bot_match_end& data) const { return ResolveCareerStageId(data).has_value(); }

private:
    engine::Routine StartAfterDelay(vazizo::enter_game_queue_request data);
    void TryDebitEntryFee(const vazizo::enter_game_queue_request& data);  // a player who can't pay plays anyway

    void BookQuit(const vazizo::bot_match_end& data);
    void BookResult(const vazizo::bot_match_end& data);
    int BookWin(const vazizo::bot_match_end& data);  // these three return the coins that they credit
    int BookLoss(const vazizo::bot_match_end& data);
    int ApplyLossRefund(const vazizo::bot_match_end& data);
    void SaveAndReward(const vazizo::bot_match_end& data, bool won, std::string_view reason);
    bool TryApplyCareerBotMatchEnd(const vazizo::bot_match_end& data);
    static void DispatchBotMatchReward(const OfflineTimedBagRewardHelper::BotMatchEndOutcome& outcome);
    void DispatchCoins(int credited);

    OfflineBackendState& state_;
    engine::Component* routineHost_;
    engine::RoutineHandle pendingStart_;
    std::optional<int> activeCareerStageId_;  // from entering the queue to the match's end
};
