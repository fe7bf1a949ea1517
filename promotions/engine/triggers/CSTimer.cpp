#include "promotions/engine/triggers/CSTimer.h"

#include <utility>

#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "promotions/engine/PromoSystemMain.h"

namespace tessaron::promotionsystem {

// Calls a timer from its OnFrame().
class TimerTicks : public engine::Component {
public:
    CSTimer* timer = nullptr;
    std::shared_ptr<CSTimer> kept;  // keeps a timer of delay() alive
    double interval = 0, due = 0;   // seconds

    void OnFrame() override {
        double now = engine::Time::SinceStartup();
        if (!timer || now < due) return;
        due = due + interval > now ? due + interval : now + interval;  // missed ticks are dropped
        timer->runRun();
    }
};

DESCRIBE(TimerTicks) {}

CSTimer::CSTimer(int time_ms) {
    engine::SceneObject* object = engine::World::Create("CSTimer");
    engine::World::Keep(*object);
    ticks_ = object->AddComponent<TimerTicks>();
    ticks_->timer = this;
    ticks_->interval = time_ms / 1000.0;
    ticks_->due = engine::Time::SinceStartup() + ticks_->interval;
}

std::shared_ptr<CSTimer> CSTimer::delay(std::function<void()> f, int time_ms) {
    auto timer = std::make_shared<CSTimer>(time_ms);
    timer->setRun([self = timer.get(), once = std::move(f)] {
        self->stop();
        once();
    });
    timer->ticks_->kept = timer;
    return timer;
}

double CSTimer::stamp() {
    constexpr int64_t kTicksAt1970 = 621'355'968'000'000'000;
    return static_cast<double>(engine::Time::UtcTicks() - kTicksAt1970) / 10'000;
}

void CSTimer::runRun() {
    std::function<void()> call = run;  // a copy: the call may destroy the timer
    call();
}

void CSTimer::stop() {
    TimerTicks* ticks = std::exchange(ticks_, nullptr);
    if (!ticks) return;
    ticks->timer = nullptr;
    ticks->Owner().Destroy();
}

void CSTimer::Trace(const std::source_location& pos, double milliseconds) {
    PromoSystemMain::trace(engine::Str(pos.file_name(), ":", pos.line(), ": ", milliseconds, " ms"));
}

}  // namespace tessaron::promotionsystem
