#include "engine/scene/Routine.h"

#include <algorithm>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/RoutineTask.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace engine {

static std::vector<std::shared_ptr<RoutineTask>> tasks;  // in the order of their start

void Routine::Awaiter::await_suspend(Coroutine parent) const {
    RoutineTask* task = parent.promise().task;
    coroutine.promise().task = task;
    coroutine.promise().parent = parent;
    task->Continue(coroutine);
}

void Routine::Awaiter::await_resume() const {
    if (coroutine && coroutine.promise().failure) std::rethrow_exception(coroutine.promise().failure);
}

void Routine::promise_type::End::await_suspend(Coroutine ended) noexcept {
    promise_type& promise = ended.promise();
    if (promise.parent)
        promise.task->Continue(promise.parent);
    else
        promise.task->End();
}

void Wait::await_suspend(Routine::Coroutine routine) const {
    routine.promise().task->Suspend(*this);
}

bool RoutineHandle::IsRunning() const {
    auto task = task_.lock();
    return task && task->IsRunning();
}

void RoutineHandle::Stop() {
    if (auto task = task_.lock()) task->Stop();
}

void RoutineHandle::await_suspend(Routine::Coroutine routine) const {
    routine.promise().task->WaitFor(task_);
}

RoutineTask::RoutineTask(Component& host, Routine routine)
    : host_(&host), routine_(std::move(routine)), current_(routine_.coroutine_) {
    current_.promise().task = this;
}

std::shared_ptr<RoutineTask> RoutineTask::Start(Component& host, Routine routine) {
    std::shared_ptr<RoutineTask> task(new RoutineTask(host, std::move(routine)));
    tasks.push_back(task);
    std::erase_if(host.routines_, [](const auto& other) { return !other->IsRunning(); });
    host.routines_.push_back(task);
    task->Run();
    return task;
}

void RoutineTask::Stop() {
    if (stopped_ || ended_) return;
    stopped_ = true;
    if (!running_) routine_ = Routine(Routine::Coroutine{});
}

void RoutineTask::Continue(Routine::Coroutine coroutine) {
    current_ = coroutine;
    wait_.kind = Wait::Nothing;
}

void RoutineTask::Suspend(const Wait& wait) {
    wait_ = wait;
    frame_ = Time::FrameCount();
    if (wait.kind == Wait::GameSeconds) due_ = Time::Now() + wait.seconds;
    if (wait.kind == Wait::RealSeconds) due_ = Time::SinceStartup() + wait.seconds;
}

void RoutineTask::WaitFor(std::weak_ptr<RoutineTask> other) {
    Suspend({Wait::Task});
    other_ = std::move(other);
}

void RoutineTask::Run() {
    auto self = shared_from_this();  // the routine may stop itself and drop the last reference to this
    running_ = true;
    do {
        wait_.kind = Wait::Nothing;
        current_.resume();
    } while (wait_.kind == Wait::Nothing && !ended_ && !stopped_);
    running_ = false;
    if (ended_ && routine_.coroutine_ && routine_.coroutine_.promise().failure) {
        try {
            std::rethrow_exception(routine_.coroutine_.promise().failure);
        } catch (const std::exception& e) {
            Log::Error(Str("routine of ", host_ ? host_->Description() : "a dead component", ": ", e.what()));
        }
    }
    if (ended_ || stopped_) routine_ = Routine(Routine::Coroutine{});
}

bool RoutineTask::IsDue(bool endOfFrame) const {
    if (running_ || !IsRunning() || endOfFrame != (wait_.kind == Wait::FrameEnd)) return false;
    if (endOfFrame) return true;
    if (Time::FrameCount() <= frame_) return false;
    constexpr double tolerance = 1e-6;
    if (wait_.kind == Wait::GameSeconds) return Time::Now() + tolerance >= due_;
    if (wait_.kind == Wait::RealSeconds) return Time::SinceStartup() + tolerance >= due_;
    if (wait_.kind == Wait::Task) {
        auto other = other_.lock();
        return !other || !other->IsRunning();
    }
    return true;
}

void RoutineTask::RunTasks(bool endOfFrame) {
    size_t count = tasks.size();  // those started during the loop have already run to their first wait
    for (size_t i = 0; i < count; ++i) {
        std::shared_ptr<RoutineTask> task = tasks[i];
        if (task->IsDue(endOfFrame)) task->Run();
    }
}

void RoutineTask::RunDue() {
    RunTasks(false);
}

void RoutineTask::RunEndOfFrame() {
    RunTasks(true);
    std::erase_if(tasks, [](const auto& task) { return !task->IsRunning() && !task->running_; });
}

void RoutineTask::StopAll(Component& host) {
    auto all = std::move(host.routines_);
    host.routines_.clear();
    for (const auto& task : all) task->Stop();
}

void RoutineTask::Clear() {
    auto all = std::move(tasks);
    tasks.clear();
    for (const auto& task : all) task->Stop();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!owner_->IsActive() || !IsAlive()) {
        Log::Warning(Str("a routine can't start on ", Description(), ", which is inactive"));
        return {};
    }
    return RoutineHandle(RoutineTask::Start(*this, std::move(routine)));
}

void Component::StopAllRoutines() {
    RoutineTask::StopAll(*this);
}

}  // namespace engine
