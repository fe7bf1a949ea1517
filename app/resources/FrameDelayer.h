#pragma once
// Spreads heavy work over frames behind a loading screen: one step of the first request at a time, and after a step
// that took long a rest of as many frames as it was worth. What a step shows is drawn before the next one.
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/draw/HiddenPicture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class FrameDelayedRequest {
public:
    virtual ~FrameDelayedRequest() = default;
    virtual bool Execute(int step) = 0;  // from 0 on, until it answers true
};

class FrameDelayedObjectActivationRequest : public FrameDelayedRequest {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    explicit FrameDelayedObjectActivationRequest(Objects objects) : ObjectsToBeActivated(std::move(objects)) {}
    bool Execute(int step) override;

    Objects ObjectsToBeActivated;  // one in each step
};

// What else the callback needs it captures.
class FrameDelayedCallbackInvocationRequest : public FrameDelayedRequest {
public:
    using Callback = std::function<bool(int step)>;
    explicit FrameDelayedCallbackInvocationRequest(Callback function) : callback(std::move(function)) {}
    bool Execute(int step) override { return !callback || callback(step); }

    Callback callback;
};

class FrameDelayer : public engine::Component {
public:
    using Request = std::shared_ptr<FrameDelayedRequest>;
    struct OnRequestFulfilledEventArgs {
        Request request;
    };

    engine::Event<FrameDelayer*, const OnRequestFulfilledEventArgs&> OnRequestFulfilled;
    engine::Event<FrameDelayer*> OnAllCurrentRequestsFulfilled;
    engine::Event<FrameDelayer*> OnAllCurrentRequestsFailed;  // dropped, as the game lost the focus

    void Initialize();  // an empty queue
    void AddRequest(Request request) { requests_.push_back(std::move(request)); }
    void AddRequests(const std::vector<Request>& requests);
    void AbortAll();  // without callbacks

    void OnFrame() override;
    void OnApplicationFocus(bool focused) override;

private:
    void TakeResult();

    std::deque<Request> requests_;
    int currentStep_ = 0, framesToWait_ = 0;
    bool isWorking_ = false;
    bool isExecutingRequest_ = false, result_ = false;  // of the last frame's step
    engine::HiddenPicture behind_;
    bool isDrawn_ = true;
};
