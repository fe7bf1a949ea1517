#pragma once
// Jobs beside the main thread, each on a thread of its own. A job owns all that it touches, and hands its result to
// the main thread's task queue, or to whoever keeps its future. Before the things that wait for results are destroyed,
// the program calls Quit().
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
    static auto Start(Job job) {  // the future of its result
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
    static void WorkAtOnce();  // from now on Run() comes back when the job has ended

    // Asks every job to end soon. Jobs that may take long look at IsQuitting(). A signal's handler may call it.
    static void Hurry();
    static void Quit();  // the same, and waits for all
    static bool IsQuitting();
};

}  // namespace engine
