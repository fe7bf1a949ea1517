#include "app/resources/FrameDelayer.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(FrameDelayer) {}

bool FrameDelayedObjectActivationRequest::Execute(int step) {
    if (step >= std::ssize(ObjectsToBeActivated)) return true;
    if (engine::SceneObject* object = ObjectsToBeActivated[step]) object->SetActive(true);
    return false;
}

void FrameDelayer::Initialize() {
    requests_.clear();
    isWorking_ = isExecutingRequest_ = false;
}

void FrameDelayer::AddRequests(const std::vector<Request>& requests) {
    requests_.insert(requests_.end(), requests.begin(), requests.end());
}

void FrameDelayer::AbortAll() {
    if (!requests_.empty()) Initialize();
}

void FrameDelayer::OnApplicationFocus(bool focused) {
    if (focused || requests_.empty()) return;
    AbortAll();
    OnAllCurrentRequestsFailed.Invoke(this);
}

void FrameDelayer::OnFrame() {
    if (isWorking_) behind_.Hide();
    if (!isDrawn_ && !(isDrawn_ = behind_.IsWhole())) return;
    if (isExecutingRequest_) TakeResult();
    if (requests_.empty()) {
        if (std::exchange(isWorking_, false)) OnAllCurrentRequestsFulfilled.Invoke(this);
        return;
    }
    if (!std::exchange(isWorking_, true)) {
        currentStep_ = 0;
        usualFrame_ = std::max(engine::Time::SmoothDelta(), 1.0f / 60);
    } else if (--framesToWait_ > 0) {
        return;
    }
    const Request request = requests_.front();  // a copy: its step may empty the queue
    result_ = request->Execute(currentStep_++);
    isDrawn_ = behind_.IsWhole();
    isExecutingRequest_ = isWorking_;
}

void FrameDelayer::TakeResult() {
    isExecutingRequest_ = false;
    framesToWait_ = engine::ToInt(engine::Time::Delta() / usualFrame_ + 0.5f);
    if (!result_) return;
    OnRequestFulfilledEventArgs fulfilled{std::move(requests_.front())};
    requests_.pop_front();
    currentStep_ = 0;
    OnRequestFulfilled.Invoke(this, fulfilled);
}
