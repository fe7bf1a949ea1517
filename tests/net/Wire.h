#pragma once
// The server's side of a connection, for tests.
#include <chrono>
#include <optional>
#include <thread>

#include "engine/scene/World.h"
#include "net/ServerConnection.h"
#include "protocol/envelope.h"
#include "protocol/GameDTO.h"
#include "protocol/req.h"
#include "tests/engine/LoopbackServer.h"

inline std::string Framed(const vazizo::req& message) {
    std::string bytes;
    vazizo::GameDTO::WriteWithLength(ServerConnection::AddEnvelope(message), bytes);
    return bytes;
}

// nullopt if the client has closed the connection.
inline std::optional<vazizo::req> ReadRequest(engine::LoopbackServer& server) {
    std::string length = server.Read(4);
    vazizo::envelope envelope;
    if (length.size() < 4 || !vazizo::GameDTO::Read(server.Read(vazizo::GameDTO::ReadLength(length)), envelope))
        return {};
    vazizo::Nested<vazizo::req> request = ServerConnection::RemoveEnvelope(envelope);
    return request ? std::optional(*request) : std::nullopt;
}

// Runs frames until the condition is true, with time for other threads in between. False after `seconds` of game time.
template <class Condition>
bool RunUntil(engine::TestWorld& world, Condition holds, int seconds = 60) {
    for (int frame = 0; frame < seconds * 60 && !holds(); ++frame) {
        world.Run(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::microseconds(500));
    }
    return holds();
}
