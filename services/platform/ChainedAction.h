#pragma once
// One step of a chain. The steps run one after the other, each as long as it needs, and pass on their parameters.
#include <functional>
#include <memory>
#include <vector>

#include "services/platform/GenericParameters.h"

class ChainedAction {
public:
    using Continuation = std::function<void(GenericParameters)>;

    virtual ~ChainedAction() = default;

    // Runs this step and those after it. `onChainEnd` comes after the last one, or after one that aborts.
    void Execute(GenericParameters parameters, Continuation onChainEnd);

protected:
    virtual void RunAction(GenericParameters parameters, Continuation callback) = 0;
    void Abort() { aborted_ = true; }  // call it before the callback: the steps after this one are skipped
    static void SafeCall(const Continuation& callback, GenericParameters parameters);

private:
    friend class ChainedActionExecutor;
    ChainedAction* next_ = nullptr;
    bool aborted_ = false;
};

// A step that is done at once.
class CustomChainedAction : public ChainedAction {
public:
    using Action = std::function<void(const GenericParameters&)>;

    explicit CustomChainedAction(Action action) : action_(std::move(action)) {}

private:
    void RunAction(GenericParameters parameters, Continuation callback) override;
    Action action_;
};

class ChainedActionExecutor {
public:
    void Add(std::shared_ptr<ChainedAction> action);
    void Execute(GenericParameters parameters, ChainedAction::Continuation onChainEnd);  // an empty chain does nothing

private:
    std::vector<std::shared_ptr<ChainedAction>> actions_;
};
