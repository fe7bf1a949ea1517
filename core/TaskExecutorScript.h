#pragma once
// The only road from other threads to the game, which runs on the main thread: a queue of tasks, run in their order at
// every fixed step, and once a frame while none is taken, as when a popup pauses the game. The component lies in the
// first scene, outlives it, and ends with everything that is still queued.
#include <deque>
#include <functional>
#include <mutex>

#include "core/Manager.h"

class TaskExecutorScript : public Manager<TaskExecutorScript> {
public:
    using Task = std::function<void()>;

    // After its first task a step goes on while this is more than the whole milliseconds that it has taken.
    static constexpr float MAX_EXECUTE_TIME_PER_FRAME = 0.008f;

    static TaskExecutorScript* Instance() { return Get(); }

    // From any thread, at any time.
    static void ScheduleTask(Task newTask) { Append({std::move(newTask), false}); }
    static void ScheduleLastingTask(Task newTask) { Append({std::move(newTask), true}); }  // survives ResetQueue()
    static void ResetQueue();  // when the connection closes: drops what came over it
    static int QueueCount();

    void OnCreate() override;
    void OnFixedStep() override { RunTasks(); }
    void OnFrame() override;
    void OnEnd() override { Clear(); }

private:
    struct Queued {
        Task task;
        bool lasts = false;
    };
    static void Append(Queued queued);
    static void Clear();
    static void RunTasks();

    static inline std::deque<Queued> taskQueue_;
    static inline std::mutex queueLock_;
};
