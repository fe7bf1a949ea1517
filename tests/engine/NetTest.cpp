#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/net/Http.h"
#include "engine/net/TlsClient.h"
#include "engine/storage/TemporaryData.h"
#include "tests/engine/LoopbackServer.h"

namespace engine {

static std::string Address(const LoopbackServer& server, const std::string& path, const char* scheme = "http") {
    return Str(scheme, "://localhost:", server.Port(), path);
}

// Answers by the path that is asked for.
static void ServePages(LoopbackServer& server) {
    std::string head = server.ReadUntil("\r\n\r\n"), path = head.substr(0, head.find(" HTTP"));
    auto answer = [&](const std::string& status, const std::string& body) {
        server.Write(
            Str("HTTP/1.1 ", status, "\r\nConnection: close\r\nContent-Length: ", body.size(), "\r\n\r\n", body));
    };
    if (path == "GET /page")
        answer("200 OK", "hello");
    else if (path == "POST /form")
        answer("200 OK", server.ReadUntil("end"));
    else if (path == "GET /slow")
        server.ReadUntil("never");
    else if (path == "GET /cut")
        server.Write("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhell");
    else if (path.starts_with("GET /away:"))  // redirects to the port and path that follow
        answer("302 Found\r\nLocation: http://localhost" + path.substr(9), "");
    else
        answer("404 Not Found", "nothing here");
}

TEST(Http, GetsAndPosts) {
    LoopbackServer server(ServePages);
    HttpReply page = Http::Send({Address(server, "/page")});
    EXPECT_EQ(page.status, 200);
    EXPECT_EQ(page.body, "hello");
    EXPECT_EQ(page.announcedLength, 5);
    EXPECT_EQ(page.error, "");

    HttpReply form = Http::Send({Address(server, "/form"), HttpMethod::Post, {{"name", "a&b c"}, {"last", "end"}}});
    EXPECT_EQ(form.body, "name=a%26b%20c&last=end");

    HttpReply missing = Http::Send({Address(server, "/missing")});
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(missing.body, "nothing here");
    EXPECT_EQ(missing.error, "HTTP status 404");
}

TEST(Http, FailuresAreErrors) {
    LoopbackServer server(ServePages);
    HttpRequest requests[] = {{Address(server, "/cut")},
                              {.url = Address(server, "/page"), .mostBytes = 4},
                              {.url = Address(server, "/slow"), .totalSeconds = 0.05f},
                              {.url = Address(server, "/slow"), .totalSeconds = 600, .stallSeconds = 1},
                              {"file:///etc/hostname"},
                              {"http://localhost:1/"}};
    for (const HttpRequest& request : requests) {
        HttpReply reply = Http::Send(request);
        EXPECT_EQ(reply.status, 0) << request.url;
        EXPECT_NE(reply.error, "") << request.url;
    }
}

TEST(Http, OnlyTrustsWhatItCanCheck) {
    TemporaryData data;
    LoopbackServer server(ServePages, data.Folder());
    EXPECT_NE(Http::Send({Address(server, "/page", "https")}).error, "");
    Trust trust(data.Folder());
    EXPECT_EQ(Http::Send({Address(server, "/page", "https")}).body, "hello");
    // Nor does it follow a redirect from HTTPS to HTTP.
    LoopbackServer plain(ServePages);
    const std::string away = Str("/away:", plain.Port(), "/page");
    EXPECT_EQ(Http::Send({Address(plain, away)}).body, "hello");
    EXPECT_NE(Http::Send({Address(server, away, "https")}).error, "");
}

TEST(Http, CallsArePolledAndAborted) {
    LoopbackServer server(ServePages);
    HttpCall page({Address(server, "/page")});
    Workers::WaitForAll();
    ASSERT_TRUE(page.IsDone());
    EXPECT_EQ(page.Reply().body, "hello");

    auto start = std::chrono::steady_clock::now();
    {
        HttpCall slow({Address(server, "/slow")});
    }
    Workers::WaitForAll();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST(TlsClient, TalksToTheServerThatItNames) {
    TemporaryData data;
    LoopbackServer server([](LoopbackServer& server) { server.Write(server.ReadUntil("!")); }, data.Folder());
    std::string error;
    auto connect = [&](TlsClient& client, const char* name) {
        return client.Connect("localhost", server.Port(), &error) && client.Secure(name, &error);
    };
    TlsClient unknown, other, client;
    EXPECT_FALSE(connect(unknown, "localhost"));
    EXPECT_EQ(error, "self-signed certificate");
    Trust trust(data.Folder());
    EXPECT_FALSE(connect(other, "elsewhere.example"));
    EXPECT_EQ(error, "hostname mismatch");
    EXPECT_FALSE(other.IsConnected());

    ASSERT_TRUE(connect(client, "localhost")) << error;
    char answer[6];
    EXPECT_TRUE(client.Write("hello!"));
    EXPECT_TRUE(client.Read(answer, sizeof answer));
    EXPECT_EQ(std::string(answer, sizeof answer), "hello!");
    EXPECT_FALSE(client.Read(answer, 1));  // the server has closed
    EXPECT_FALSE(client.IsConnected());
}

TEST(TlsClient, ClosingEndsAReadOfAnotherThread) {
    TemporaryData data;
    LoopbackServer server([](LoopbackServer& server) { server.ReadUntil("never"); }, data.Folder());
    Trust trust(data.Folder());
    TlsClient client;
    ASSERT_TRUE(client.Connect("localhost", server.Port()) && client.Secure("localhost"));
    std::thread closer([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        client.Close();
    });
    char byte;
    EXPECT_FALSE(client.Read(&byte, 1));
    closer.join();
}

TEST(Workers, AreAllWaitedFor) {
    LogCapture log;
    std::atomic<int> ended = 0;
    for (int i = 0; i < 20; ++i)
        Workers::Run([&] {
            Workers::Run([&] { ++ended; });
            ++ended;
            throw std::runtime_error("no harm");
        });
    Workers::WaitForAll();
    EXPECT_EQ(ended, 40);
    EXPECT_TRUE(log.Has("no harm", LogLevel::Error));
}

}  // namespace engine
