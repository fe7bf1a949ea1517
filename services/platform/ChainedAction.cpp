#include "services/platform/ChainedAction.h"

void ChainedAction::Execute(GenericParameters parameters, Continuation onChainEnd) {
    aborted_ = false;
    RunAction(std::move(parameters), [this, onChainEnd = std::move(onChainEnd)](GenericParameters passedOn) {
        if (next_ && !aborted_)
            next_->Execute(std::move(passedOn), onChainEnd);
        else
            SafeCall(onChainEnd, std::move(passedOn));
    });
}

void ChainedAction::SafeCall(const Continuation& callback, GenericParameters parameters) {
    if (callback) callback(std::move(parameters));
}

void CustomChainedAction::RunAction(GenericParameters parameters, Continuation callback) {
    action_(parameters);
    SafeCall(callback, std::move(parameters));
}

void ChainedActionExecutor::Add(std::shared_ptr<ChainedAction> action) {
    if (!action) return;
    if (!actions_.empty()) actions_.back()->next_ = action.get();
    actions_.push_back(std::move(action));
}

void ChainedActionExecutor::Execute(GenericParameters parameters, ChainedAction::Continuation onChainEnd) {
    if (!actions_.empty()) actions_.front()->Execute(std::move(parameters), std::move(onChainEnd));
}
