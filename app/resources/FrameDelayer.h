#pragma once
// Spreads heavy work over frames behind a loading screen. It runs one step of the first request, and then waits for as
// many frames as would have fitted into the time that the step took. What a step shows is drawn before the next one.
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
    virtual bool Execute(int step) = 0;  // called with 0, 1, 2… until it returns true
};

class FrameDelayedObjectActivationRequest : public FrameDelayedRequest {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    explicit FrameDelayedObjectActivationRequest(Objects objects) : ObjectsToBeActivated(std::move(objects)) {}
    bool Execute(int step) override;

    Objects ObjectsToBeActivated;  // one in each step
};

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
    engine::Event<FrameDelayer*> OnAllCurrentRequestsFailed;  // raised when the game loses the focus, which drops them

    void Initialize();  // empties the queue
    void AddRequest(Request request) { requests_.push_back(std::move(request)); }
    void AddRequests(const std::vector<Request>& requests);
    void AbortAll();  // without callbacks

    void OnFrame() override;
    void OnApplicationFocus(bool focused) override;

private:
    void TakeResult();

    std::deque<Request> requests_;
    int currentStep_ = 0, framesToWait_ = 0;
    float usualFrame_ = 1.0f / 60;  // seconds; longer on a slow machine, which would rest after every step otherwise
    bool isWorking_ = false;
    bool isExecutingRequest_ = false, result_ = false;  // whether the last frame ran a step, and what it returned
    engine::HiddenPicture behind_;
    bool isDrawn_ = true;
};
