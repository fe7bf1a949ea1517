#pragma once
// Helpers for the services' replies: the envelope, the server's clock, and large messages that several services send.
#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/PerRun.h"
#include "protocol/req.h"

struct OfflineBackendState;

struct OfflineProtobufBuilders {
    using Type = vazizo::req::type_enum;

    static vazizo::req WrapResponse(Type type);
    static void Dispatch(vazizo::req response);  // to the connection, which queues it
    template <class Member, class Message>
    static void Reply(Type type, Member vazizo::req::* member, Message message) {
        vazizo::req response = WrapResponse(type);
        response.*member = std::move(message);
        Dispatch(std::move(response));
    }
    // If set, it gets the replies instead of the connection.
    static inline engine::PerRun<std::function<void(vazizo::req)>> receiver;

    // The clock for all waits, and for the countdowns on the screens. If the system's date is changed while the game
    // runs, this clock follows only at the next start.
    static int64_t CurrentServerTimestampMs();
    static int64_t CurrentServerSeconds() { return CurrentServerTimestampMs() / 1000; }

    static vazizo::session_state BuildSessionState(OfflineBackendState& state);
    static void AddEquippedItemsForSlot(vazizo::session_state& sessionState, int slotId,
                                        const std::string& equippedItemsCsv);
    static void AddBackWritingForSlot(vazizo::session_state& sessionState, int slotId, const std::string& writingCsv);
    // For an unknown id, returns any of the made-up players.
    static vazizo::user_info_result BuildUserInfoResult(OfflineBackendState& state, const std::string& requestedUserId);
    static vazizo::leaderboard BuildLeaderboard(OfflineBackendState& state);
};
