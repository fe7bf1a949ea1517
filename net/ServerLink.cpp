#include "net/ServerLink.h"

#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "protocol/envelope.h"
#include "protocol/Envelopes.h"
#include "protocol/GameDTO.h"
#include "protocol/req.h"

using vazizo::GameDTO;

ServerLink::ServerLink(std::string host, int port, Listener listener)
    : listener_(std::make_shared<Listener>(std::move(listener))),
      thread_(&ServerLink::Run, this, std::move(host), port) {}

ServerLink::~ServerLink() {
    Close();
    thread_.join();
}

void ServerLink::Close() {
    closed_ = true;
    client_.Close();
    room_->release();  // wakes the thread if it waits here
}

std::function<void()> ServerLink::Task(Call call) const {
    return [weak = std::weak_ptr(listener_), call = std::move(call)] {
        if (auto listener = weak.lock()) call(*listener);
    };
}

void ServerLink::Run(const std::string& host, int port) {
    Outcome outcome = Connect(host, port);
    secured_ = outcome == Outcome::Connected;
    if (!secured_) Close();
    TaskExecutorScript::ScheduleTask(Task([outcome](const Listener& to) { to.connectEnded(outcome); }));
    while (IsConnected() && ReadMessage()) {
    }
    if (!paused_) closed_ = true;
    client_.Close();
    TaskExecutorScript::ScheduleLastingTask(Task([](const Listener& to) { to.ended(); }));
}

ServerLink::Outcome ServerLink::Connect(const std::string& host, int port) {
    std::string error;
    if (host.empty()) {
        engine::Log::Warning("[ServerConnection] Connect failed (ArgumentNullException): the server has no address");
        return Outcome::Refused;
    }
    if (!client_.Connect(host, port, &error)) {
        engine::Log::Warning("[ServerConnection] Connect failed (SocketException): " + error);
        return Outcome::Unreachable;
    }
    if (!client_.Secure(host, &error)) {
        engine::Log::Warning("[ServerConnection] Connect failed (TLS/network): handshake - " + error);
        return Outcome::Refused;
    }
    return Outcome::Connected;
}

// After a failure, the start of the next message is unknown, so reading ends.
bool ServerLink::ReadMessage() {
    std::string bytes, error;
    auto read = [&](size_t count) {
        bytes.resize(count);
        if (client_.Read(bytes.data(), count, &error)) return true;
        if (closed_)
            engine::Log::Info("[ServerConnection] Read loop ObjectDisposedException: " + error);
        else
            engine::Log::Warning("[ServerConnection] Read loop IOException: " + error);
        return false;
    };
    auto refuse = [this](std::string reason) {
        TaskExecutorScript::ScheduleTask(Task([reason](const Listener& to) { to.unreadable(reason); }));
        return false;
    };

    if (!read(GameDTO::LengthBytes)) return false;
    size_t length = GameDTO::ReadLength(bytes);
    if (length > GameDTO::MaxBytes) return refuse("the message is too long");
    if (!read(length)) return false;

    vazizo::envelope envelope;
    vazizo::Nested<vazizo::req> message;
    if (!GameDTO::Read(bytes, envelope, &error) || !vazizo::RemoveEnvelope(std::move(envelope), message, &error))
        return refuse(error);
    if (!message) return true;
    room_->acquire();
    // Releases the place when the task is destroyed, even if it never ran.
    std::shared_ptr<void> place(nullptr, [room = room_](void*) { room->release(); });
    TaskExecutorScript::ScheduleTask(
        Task([message = std::move(message), place = std::move(place)](const Listener& to) { to.received(*message); }));
    return true;
}
