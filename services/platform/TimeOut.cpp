#include "services/platform/TimeOut.h"

#include "core/TimeManager.h"

static engine::Routine TellOfTimeOut(double end, TimeOut::Listener* listener, std::string id) {
    do co_await engine::NextFrame();
    while (TimeManager::time() < end);
    listener->OnTimeOut(id);
}

void TimeOut::StartTimeOut() {
    StopTimeOut();
    waiting_ = owner_->StartRoutine(TellOfTimeOut(TimeManager::time() + seconds_, &listener_, id_));
}
