#pragma once
// The scheduler's side of routines; game code needs Routine.h only.
#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {

class RoutineTask : public std::enable_shared_from_this<RoutineTask> {
public:
    static std::shared_ptr<RoutineTask> Start(Component& host, Routine routine);
    static void RunDue();         // after the frame hooks
    static void RunEndOfFrame();  // after drawing
    static void StopAll(Component& host);
    static void Clear();

    bool IsRunning() const { return !ended_ && !stopped_; }
    void Stop();
    void Continue(Routine::Coroutine coroutine);  // resumes this coroutine next, without waiting
    void Suspend(const Wait& wait);
    void WaitFor(std::weak_ptr<RoutineTask> other);
    void End() { ended_ = true; }

private:
    RoutineTask(Component& host, Routine routine);
    void Run();
    bool IsDue(bool endOfFrame) const;
    static void RunTasks(bool endOfFrame);

    Ref<Component> host_;
    Routine routine_;
    Routine::Coroutine current_;
    std::weak_ptr<RoutineTask> other_;
    Wait wait_;
    double due_ = 0;
    int frame_ = 0;
    bool running_ = false, stopped_ = false, ended_ = false;
};

}  // namespace engine
