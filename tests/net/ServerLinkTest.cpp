#include <gtest/gtest.h>

#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "engine/storage/TemporaryData.h"
#include "net/Envelope.h"
#include "net/ServerLink.h"
#include "net/Surroundings.h"
#include "tests/net/Wire.h"

using namespace engine;
using Events = std::vector<std::string>;

namespace {

vazizo::req Named(const std::string& name) {
    vazizo::req message = net::Request(net::Kind::search_user_request);
    message.search_user_request_data = name;
    return message;
}

class Link : public testing::Test {
protected:
    void SetUp() override { World::Create("Tasks")->AddComponent<TaskExecutorScript>(); }

    void Open(const std::string& host, int port) {
        events.clear();
        link = std::make_unique<ServerLink>(
            host, port,
            ServerLink::Listener{
                [this](ServerLink::Outcome outcome) {
                    events.push_back(std::array{"connected", "unreachable", "refused"}[static_cast<int>(outcome)]);
                },
                [this](const vazizo::req& message) { events.push_back(message.search_user_request_data); },
                [this](const std::string&) { events.push_back("unreadable"); },
                [this] {
                    events.push_back("ended");
                    link.reset();
                }});
    }
    Events UntilItEnds() {
        RunUntil(world, [this] { return !link; });
        return events;
    }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    Events events;
    std::unique_ptr<ServerLink> link;
};

}  // namespace

TEST_F(Link, ReadsMessagesThatAreCutAtAnyByte) {
    const std::string longName(300, 'x'), bytes = Framed(Named("plain")) + Framed(Named(longName));
    LoopbackServer server(
        [&](LoopbackServer& line) {
            for (size_t cut = 1; cut < bytes.size(); ++cut) {
                line.Write(bytes.substr(0, cut));
                line.Write(bytes.substr(cut));
            }
            line.Write(bytes.substr(0, 7));  // and the line drops in the middle of one
        },
        data.Folder());
    Trust trust(data.Folder());

    Events expected{"connected"};
    for (size_t cut = 1; cut < bytes.size(); ++cut) expected.insert(expected.end(), {"plain", longName});
    expected.push_back("ended");
    Open("localhost", server.Port());
    EXPECT_EQ(UntilItEnds(), expected);
    EXPECT_TRUE(log.Has("Read loop IOException"));
}

TEST_F(Link, ReadsNoFurtherThanTheGameCanFollow) {
    constexpr int kMessages = 200;
    LoopbackServer server(
        [](LoopbackServer& line) {
            for (int i = 0; i < kMessages; ++i) line.Write(Framed(Named(ToText(i))));
        },
        data.Folder());
    Trust trust(data.Folder());
    Open("localhost", server.Port());
    EXPECT_TRUE(RunUntil(world, [this] { return !events.empty(); }));
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_LE(TaskExecutorScript::QueueCount(), 10);

    Events expected{"connected"};
    for (int i = 0; i < kMessages; ++i) expected.push_back(ToText(i));
    expected.push_back("ended");
    EXPECT_EQ(UntilItEnds(), expected);
}

TEST_F(Link, HangsUpOnWhatCannotBeRead) {
    const std::string brokenZlib("\0\0\0\6\x08\x01\x1a\x02zz", 10);
    for (const std::string& bad : {std::string("\xff\xff\xff\xff"), std::string("\0\0\0\2\xff\xff", 6), brokenZlib}) {
        LoopbackServer server(
            [&](LoopbackServer& line) {
                line.Write(Framed(Named("before")) + bad + Framed(Named("after")));
                line.Read(1);
            },
            data.Folder());
        Trust trust(data.Folder());
        Open("localhost", server.Port());
        EXPECT_EQ(UntilItEnds(), (Events{"connected", "before", "unreadable", "ended"}));
        link.reset();
    }
}

TEST_F(Link, RefusesWrongCertificatesAndNoticesAClosedPort) {
    int port = 0;
    {
        LoopbackServer server([](LoopbackServer& line) { line.Write(Framed(Named("forged"))); }, data.Folder());
        port = server.Port();
        Open("localhost", port);
        EXPECT_EQ(UntilItEnds(), (Events{"refused", "ended"})) << "nobody vouches for it";
        Trust trust(data.Folder());
        Open("127.0.0.1", port);
        EXPECT_EQ(UntilItEnds(), (Events{"refused", "ended"})) << "it bears another name";
    }
    Open("localhost", port);
    EXPECT_EQ(UntilItEnds(), (Events{"unreachable", "ended"}));
}

TEST_F(Link, ClosingEndsTheWaitForASilentServer) {
    LoopbackServer server([](LoopbackServer& line) { line.Read(1); }, data.Folder());
    Trust trust(data.Folder());
    Open("localhost", server.Port());
    EXPECT_TRUE(RunUntil(world, [this] { return !events.empty(); }));
    link->Close();
    EXPECT_EQ(UntilItEnds(), (Events{"connected", "ended"}));

    Open("localhost", server.Port());
    link.reset();
    world.Run(0.1);
    EXPECT_EQ(events, Events{}) << "a link that is gone tells nothing";
}

TEST(Envelope, CompressesLongTextsOnly) {
    const std::string shorter(90, 'a'), longer(91, 'a');
    EXPECT_EQ(Envelope::Pack(shorter), shorter);
    EXPECT_LT(Envelope::Pack(longer).size(), 30u);
    for (const std::string& text : {shorter, longer}) EXPECT_EQ(Envelope::Unpack(Envelope::Pack(text)), text);
}
