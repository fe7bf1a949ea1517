#pragma once
// Requests over HTTP and HTTPS. Certificates are always checked, and redirects from https to http are refused.
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine {

enum class HttpMethod { Get, Post, Head };

struct HttpRequest {
    std::string url;
    HttpMethod method = HttpMethod::Get;
    std::vector<std::pair<std::string, std::string>> form = {};  // what a Post sends, in this order
    float connectSeconds = 10;
    float totalSeconds = 30;
    int stallSeconds = 30;       // fails after this time with less than 1000 bytes a second
    size_t mostBytes = 1 << 20;  // a longer body is an error

    // A large file, which may take its time as long as it keeps coming.
    static HttpRequest Archive(std::string url) {
        return {.url = std::move(url), .totalSeconds = 600, .stallSeconds = 10, .mostBytes = 64 << 20};
    }
};

struct HttpReply {
    int status = 0;  // 0: there was no answer
    std::string body;
    int64_t announcedLength = -1;  // of the body; -1 if the server didn't send it
    std::string error;             // empty when all went well; a status of 400 or more is an error too
};

// A request that runs on a worker thread, so Workers::WaitForAll() waits for it as well. Check IsDone() in each frame.
// Destroying this object aborts the request.
class HttpCall {
public:
    explicit HttpCall(HttpRequest request);
    ~HttpCall() { Abort(); }
    HttpCall(const HttpCall&) = delete;

    bool IsDone() const;
    float Progress() const;          // 0 to 1; stays 0 until the end if the server sends no length
    const HttpReply& Reply() const;  // once it is done
    void Abort();

private:
    struct Shared;
    std::shared_ptr<Shared> shared_;
};

class Http {
public:
    // Sends the request and waits for its answer; for worker threads. Gives up soon after `abort` is set.
    static HttpReply Send(const HttpRequest& request, const std::atomic<bool>* abort = nullptr,
                          std::atomic<float>* progress = nullptr);

    // Lets tests answer the requests, on worker threads. nullptr: back to the network.
    using Transport = std::function<HttpReply(const HttpRequest&)>;
    static void SetTransport(Transport transport);
};

}  // namespace engine
