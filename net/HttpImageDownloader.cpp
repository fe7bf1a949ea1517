#include "net/HttpImageDownloader.h"

#include <chrono>
#include <deque>
#include <stdexcept>
#include <thread>

#include "core/TaskExecutorScript.h"
#include "engine/base/Workers.h"
#include "engine/net/Http.h"

namespace {

struct {
    std::mutex lock;
    std::deque<HttpImageDownloader::Request> requests;
    bool initialized = false, hasWorker = false;
} downloads;

// Returns false when there is no more to do. The worker then ends, and the next request starts another.
bool KeepWorking() {
    std::lock_guard guard(downloads.lock);
    if (engine::Workers::IsQuitting()) downloads.requests.clear();
    return downloads.hasWorker = !downloads.requests.empty();
}

}  // namespace

void HttpImageDownloader::Initialize() {
    std::unique_lock lock(downloads.lock);
    downloads.initialized = true;
    WakeWorker(lock);
}

void HttpImageDownloader::AddRequest(const std::string& url, int /*textureSize*/, Callback responseCallback) {
    std::unique_lock lock(downloads.lock);
    downloads.requests.push_back({url, std::move(responseCallback)});
    WakeWorker(lock);
}

void HttpImageDownloader::WakeWorker(std::unique_lock<std::mutex>& lock) {
    if (!downloads.initialized || downloads.hasWorker || downloads.requests.empty()) return;
    downloads.hasWorker = true;
    lock.unlock();  // if no thread can be started, Run does the work inside this call
    engine::Workers::Run([] {
        for (;;) {
            if (std::optional<Request> request = TryDequeueRequest()) Download(request->URL, request->callback);
            if (!KeepWorking()) return;
            std::this_thread::sleep_for(std::chrono::milliseconds(sleepMilliseconds));
        }
    });
}

std::optional<HttpImageDownloader::Request> HttpImageDownloader::TryDequeueRequest() {
    std::lock_guard guard(downloads.lock);
    if (downloads.requests.empty()) return {};
    Request request = std::move(downloads.requests.front());
    downloads.requests.pop_front();
    return request;
}

void HttpImageDownloader::Download(const std::string& url, Callback callback) {
    std::string bytes;
    try {
        bytes = GetBytes(url);
    } catch (const std::runtime_error&) {
        // Callers get empty bytes, and show their default picture.
    }
    if (!callback) return;
    // Lasting: callers start no other download before they have their answer, so this task must not be dropped.
    TaskExecutorScript::ScheduleLastingTask(
        [callback = std::move(callback), bytes = std::move(bytes)] { callback(!bytes.empty(), bytes); });
}

std::string HttpImageDownloader::GetBytes(const std::string& url) {
    engine::HttpReply reply = engine::Http::Send(
        {.url = url, .connectSeconds = httpTimeoutSeconds, .totalSeconds = httpTimeoutSeconds, .mostBytes = 4 << 20});
    if (reply.status >= 400) throw std::runtime_error("Error Status code");
    if (!reply.error.empty()) throw std::runtime_error(reply.error);
    if (reply.announcedLength < 0) throw std::runtime_error("The answer has no length");
    return std::move(reply.body);
}
