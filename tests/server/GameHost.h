#pragma once
// A game server without rules, on this machine and over TLS. It reads and writes with the stock protobuf library, and
// takes messages in that library's text format. Only the handshake runs on another thread; everything else is done in
// Serve().
#include <condition_variable>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "tests/engine/LoopbackServer.h"

namespace google::protobuf {
class Message;
}

class GameHost {
public:
    explicit GameHost(const std::string& certificateFolder);
    ~GameHost();
    int Port() const { return server_.Port(); }

    double delay = 0;       // seconds until its messages arrive
    bool isSilent = false;  // receives requests, but sends nothing

    void Serve();  // once a frame

    // Invalid texts throw a StepFailure.
    void Send(const std::string& request);
    void AddToSession(const std::string& members);
    void Answer(const std::string& kind, const std::string& request);  // to all such requests, after earlier answers
    void StopAnswering(const std::string& kind);
    void SendBack(const std::string& kind, const std::string& changes);  // the last request of that kind that was taken
    void SendNonsense();                         // a well-formed message of any kind, full of random values
    void Drop();                                 // ends the connection
    void ChangeCup(const std::string& members);  // changes the cup's status in later sessions and answers
    void SendCup();

    // Removes the oldest request of that kind whose text contains `part`; false if there is none.
    bool Take(const std::string& kind, const std::string& part);
    bool HasHeard(const std::string& kind) const;        // true if one has not been taken yet
    std::string Untaken(const std::string& kind) const;  // whole requests of that kind; of others, only the kind

private:
    using Message = std::shared_ptr<google::protobuf::Message>;

    void Hold(engine::LoopbackServer& line);
    void Hear(const Message& request);
    void Queue(const Message& reply);
    Message Session() const;

    std::string session_;
    Message cup_;  // none: no event is on
    std::multimap<std::string, std::string> answers_;
    std::deque<Message> heard_;
    std::map<std::string, Message> taken_;
    std::deque<std::pair<double, std::string>> underWay_;  // when each frame arrives

    std::mutex lock_;
    std::condition_variable released_;
    engine::LoopbackServer* line_ = nullptr;
    bool isEnding_ = false;
    engine::LoopbackServer server_;  // last: its thread uses the rest
};
