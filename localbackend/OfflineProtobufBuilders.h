#pragma once
// What the services make their replies of: the envelope, the clock, and the large messages that several of them share.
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
    // Where there is one, it gets the replies instead of the connection.
    static inline engine::PerRun<std::function<void(vazizo::req)>> receiver;

    // The clock of every wait, and the one on which the screens count: a date that is set while the game runs moves it
    // only at the next start.
    static int64_t CurrentServerTimestampMs();
    static int64_t CurrentServerSeconds() { return CurrentServerTimestampMs() / 1000; }

    static vazizo::session_state BuildSessionState(OfflineBackendState& state);
    static void AddEquippedItemsForSlot(vazizo::session_state& sessionState, int slotId,
                                        const std::string& equippedItemsCsv);
    static void AddBackWritingForSlot(vazizo::session_state& sessionState, int slotId, const std::string& writingCsv);
    // An id that nobody has is answered with any of the made-up players.
    static vazizo::user_info_result BuildUserInfoResult(OfflineBackendState& state, const std::string& requestedUserId);
    static vazizo::leaderboard BuildLeaderboard(OfflineBackendState& state);
};
