#pragma once
// Downloads pictures on a worker thread, one after the other. The thread exists only while there is work.
#include <functional>
#include <mutex>
#include <optional>
#include <string>

class HttpImageDownloader {
public:
    using Callback = std::function<void(bool success, const std::string& bytes)>;  // called on the main thread
    struct Request {
        std::string URL;
        Callback callback;
    };

    static constexpr float httpTimeoutSeconds = 5;
    static constexpr int sleepMilliseconds = 50;  // between two downloads

    static void Initialize();  // requests wait until then
    static void AddRequest(const std::string& url, int textureSize, Callback responseCallback);

    // The worker's steps.
    static std::optional<Request> TryDequeueRequest();
    static void Download(const std::string& url, Callback callback);
    static std::string GetBytes(const std::string& url);  // throws when it fails

private:
    static void WakeWorker(std::unique_lock<std::mutex>& lock);  // may unlock it
};
