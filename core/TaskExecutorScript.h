#pragma once
// The only way for other threads to reach the game, which runs on the main thread: a queue of tasks, run in their order
// at every fixed step, or once in a frame without fixed steps, as when a popup pauses the game. The component is in the
// first scene and outlives it. When it is destroyed, tasks that are still queued are dropped.
#include <deque>
#include <functional>
#include <mutex>

#include "core/Manager.h"

class TaskExecutorScript : public Manager<TaskExecutorScript> {
public:
    using Task = std::function<void()>;

    // Compared with whole milliseconds: in effect, a step starts no further task once it has taken 1 ms.
    static constexpr float MAX_EXECUTE_TIME_PER_FRAME = 0.008f;

    static TaskExecutorScript* Instance() { return Get(); }

    // These may be called from any thread, at any time.
    static void ScheduleTask(Task newTask) { Append({std::move(newTask), false}); }
    static void ScheduleLastingTask(Task newTask) { Append({std::move(newTask), true}); }  // survives ResetQueue()
    static void ResetQueue();  // when the connection closes: drops the tasks that don't last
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
