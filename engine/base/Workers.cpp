#include "engine/base/Workers.h"

#include <atomic>
#include <exception>
#include <mutex>
#include <system_error>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

static std::mutex mutex;
static std::vector<std::future<void>> jobs;  // destroying one waits for its job
static std::atomic<bool> quitting = false, atOnce = false;

static void Work(const std::function<void()>& job) {
    try {
        job();
    } catch (const std::exception& failure) {
        Log::Error(Str("A worker failed: ", failure.what()));
    }
}

void Workers::Run(std::function<void()> job) {
    std::future<void> end;
    try {
        end = std::async(std::launch::async, Work, job);
    } catch (const std::system_error&) {  // no thread could be started
        return Work(job);
    }
    if (atOnce) return end.wait();
    std::lock_guard lock(mutex);
    std::erase_if(jobs, HasEnded<void>);
    jobs.push_back(std::move(end));
}

void Workers::WaitForAll() {
    for (;;) {
        std::vector<std::future<void>> started;
        {
            std::lock_guard lock(mutex);
            std::swap(started, jobs);
        }
        if (started.empty()) return;
    }
}

void Workers::WorkAtOnce() {
    atOnce = true;
}

void Workers::Hurry() {
    quitting = true;
}

void Workers::Quit() {
    Hurry();
    WaitForAll();
    quitting = false;
}

bool Workers::IsQuitting() {
    return quitting;
}

}  // namespace engine
