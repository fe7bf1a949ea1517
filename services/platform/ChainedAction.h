#pragma once
// Steps that run one after the other over a bag of parameters. Each takes as long as it needs.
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
    void Abort() { aborted_ = true; }  // before the callback: the steps after this one are left out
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
