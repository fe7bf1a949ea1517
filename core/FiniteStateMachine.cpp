#include "core/FiniteStateMachine.h"

#include "engine/scene/Type.h"

template <>
struct engine::EnumNames<FiniteStateMachine::UpdateFunction> {
    using Step = FiniteStateMachine::UpdateFunction;
    static constexpr EnumName<Step> names[] = {
        {"Update", Step::Update}, {"LateUpdate", Step::LateUpdate}, {"FixedUpdate", Step::FixedUpdate}};
};

DESCRIBE_RECORD(FiniteStateMachine::StateType) {
    FIELDS(id, onEnterMessage, onExecMessage, onFixedExecMessage, onExitMessage);
}

DESCRIBE(FiniteStateMachine) {
    FIELDS(manualUpdate, updateFunction, states, startState);
    PROPERTIES(TimeSource, State);
    METHODS(ForceUpdate);
}

void FiniteStateMachine::OnStart() {
    using Function = decltype(fsmObject_)::Function;
    auto sending = [](const std::string& message) -> Function {
        if (message.empty()) return nullptr;
        return [message](engine::SceneObject* self, double time) { self->Send(message, time, true); };
    };
    fsmObject_.target = &Owner();
    for (const StateType& state : states)
        fsmObject_.AddState(state.id, sending(state.onEnterMessage), sending(state.onExecMessage),
                            sending(state.onFixedExecMessage), sending(state.onExitMessage));
    if (!states.empty()) SetState(startState);
}
