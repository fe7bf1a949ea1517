#pragma once
// One connection to the game server: a thread that connects, makes the TLS handshake, and reads messages until either
// side closes the connection. The thread touches nothing of the game, and stops reading while too many messages are
// waiting for the main thread. Everything here is called on the main thread.
#include <atomic>
#include <functional>
#include <memory>
#include <semaphore>
#include <string>
#include <string_view>
#include <thread>

#include "engine/net/TlsClient.h"
#include "protocol/forward.h"

class ServerLink {
public:
    static constexpr int kMostUnhandled = 8;  // messages that wait for the main thread; each may take 32 MB of memory

    enum class Outcome { Connected, Unreachable, Refused };  // Refused: the TLS handshake failed

    // Callbacks, run from the main thread's task queue in this order, and never after the link is destroyed.
    struct Listener {
        std::function<void(Outcome)> connectEnded;
        std::function<void(const vazizo::req&)> received;
        std::function<void(const std::string& error)> unreadable;  // no further message is read
        std::function<void()> ended;                               // may destroy the link
    };

    ServerLink(std::string host, int port, Listener listener);
    ~ServerLink();

    bool IsConnected() const { return secured_ && client_.IsConnected(); }
    bool HasSocket() const { return !closed_; }
    bool Write(std::string_view bytes) { return client_.Write(bytes); }
    void Close();  // the thread ends soon

    // While paused, a connection that the other side ends keeps its socket until Close.
    void SetPaused(bool paused) { paused_ = paused; }

private:
    using Call = std::function<void(const Listener&)>;
    using Room = std::counting_semaphore<>;

    void Run(const std::string& host, int port);
    Outcome Connect(const std::string& host, int port);
    bool ReadMessage();
    std::function<void()> Task(Call call) const;

    engine::TlsClient client_;
    std::atomic<bool> secured_ = false, closed_ = false, paused_ = false;
    const std::shared_ptr<const Listener> listener_;
    const std::shared_ptr<Room> room_ = std::make_shared<Room>(kMostUnhandled);  // free places for received messages
    std::thread thread_;
};
