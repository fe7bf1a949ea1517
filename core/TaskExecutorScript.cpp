#include "core/TaskExecutorScript.h"

#include "core/Order.h"
#include "engine/scene/Time.h"

using engine::Time;

// Created before all components that may add tasks while they are created.
DESCRIBE(TaskExecutorScript) {
    type.CreateOrder(CreateRank::Clocks);
}

void TaskExecutorScript::OnCreate() {
    Clear();
    engine::World::Keep(Owner());
}

void TaskExecutorScript::Append(Queued queued) {
    std::lock_guard lock(queueLock_);
    taskQueue_.push_back(std::move(queued));
}

void TaskExecutorScript::ResetQueue() {
    std::lock_guard lock(queueLock_);
    std::erase_if(taskQueue_, [](const Queued& queued) { return !queued.lasts; });
}

void TaskExecutorScript::Clear() {
    std::lock_guard lock(queueLock_);
    taskQueue_.clear();
}

int TaskExecutorScript::QueueCount() {
    std::lock_guard lock(queueLock_);
    return static_cast<int>(taskQueue_.size());
}

void TaskExecutorScript::OnFrame() {
    if (Time::FixedSteps() == 0) RunTasks();
}

// A task that throws ends the step; the others run in later steps.
void TaskExecutorScript::RunTasks() {
    double start = Time::SinceStartup(), elapsed = 0;
    size_t remaining = 0, queuedAtStart = 0, done = 0;
    do {
        Queued next;
        remaining = 0;
        if (std::unique_lock lock(queueLock_, std::try_to_lock); lock && !taskQueue_.empty()) {
            next = std::move(taskQueue_.front());
            taskQueue_.pop_front();
            remaining = taskQueue_.size();
        }
        if (done == 0) queuedAtStart = remaining + 1;
        if (next.task) next.task();
        elapsed = Time::SinceStartup() - start;
        // A clock that tests drive by hand stands still here: the step then runs the tasks queued at its start.
        if (elapsed == 0 && ++done >= queuedAtStart) return;
    } while (remaining > 0 && MAX_EXECUTE_TIME_PER_FRAME > static_cast<float>(static_cast<int>(elapsed * 1000)));
}
