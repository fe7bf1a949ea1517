#pragma once
// Background jobs, each on a thread of its own. A job owns all data that it uses, and returns its result through the
// main thread's task queue or a future. The program calls Quit() before it destroys what waits for results.
#include <chrono>
#include <functional>
#include <future>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

class Workers {
public:
    static void Run(std::function<void()> job);
    template <class Job>
    static auto Start(Job job) {  // returns the future of its result
        auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Job>()>>(std::move(job));
        auto result = task->get_future();
        Run([task] { (*task)(); });
        return result;
    }
    template <class Result>
    static bool HasEnded(const std::future<Result>& job) {
        return job.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }
    static void WaitForAll();  // also for the jobs that jobs start
    static void WorkAtOnce();  // from now on Run() returns only after the job has ended

    // Asks every job to end soon: long ones check IsQuitting(). May be called from a signal handler.
    static void Hurry();
    static void Quit();  // the same, and waits for all
    static bool IsQuitting();
};

}  // namespace engine
