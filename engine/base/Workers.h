#pragma once
// Jobs beside the main thread, each on a thread of its own. A job owns all that it touches, and hands its result to
// the main thread's task queue. Before the things that wait for results are destroyed, the program calls Quit().
#include <functional>

namespace engine {

class Workers {
public:
    static void Run(std::function<void()> job);
    static void WaitForAll();  // also for the jobs that jobs start; a driven run does this at each step

    // Asks every job to end soon. Jobs that may take long look at IsQuitting(). A signal's handler may call it.
    static void Hurry();
    static void Quit();  // the same, and waits for all
    static bool IsQuitting();
};

}  // namespace engine
