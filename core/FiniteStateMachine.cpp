#include "core/FiniteStateMachine.h"

#include "engine/scene/Type.h"

template <>
struct engine::EnumNames<FiniteStateMachine::UpdateFunction> {
    using Step = FiniteStateMachine::UpdateFunction;
    static constexpr EnumName<Step> names[] = {
        {"Update", Step::Update}, {"LateUpdate", Step::LateUpdate}, {"FixedUpdate", Step::FixedUpdate}};
};

static const auto stateType = engine::DescribeRecord<FiniteStateMachine::StateType>()
                                  .Field("id", &FiniteStateMachine::StateType::id)
                                  .Field("onEnterMessage", &FiniteStateMachine::StateType::onEnterMessage)
                                  .Field("onExecMessage", &FiniteStateMachine::StateType::onExecMessage)
                                  .Field("onFixedExecMessage", &FiniteStateMachine::StateType::onFixedExecMessage)
                                  .Field("onExitMessage", &FiniteStateMachine::StateType::onExitMessage);

static const auto type = engine::Describe<FiniteStateMachine>("FiniteStateMachine")
                             .Field("manualUpdate", &FiniteStateMachine::manualUpdate)
                             .Field("updateFunction", &FiniteStateMachine::updateFunction)
                             .Field("states", &FiniteStateMachine::states)
                             .Field("startState", &FiniteStateMachine::startState)
                             .Field("timeSource", &FiniteStateMachine::TimeSource, &FiniteStateMachine::SetTimeSource)
                             .Field("state", &FiniteStateMachine::State, &FiniteStateMachine::SetState)
                             .Method("ForceUpdate", &FiniteStateMachine::ForceUpdate);

void FiniteStateMachine::OnStart() {
    using Function = decltype(fsmObject_)::Function;
    auto sending = [](const std::string& message) -> Function {
        if (message.empty()) return nullptr;
        return [message](engine::SceneObject* self, float time) { self->Send(message, time, true); };
    };
    fsmObject_.target = &Owner();
    for (const StateType& state : states)
        fsmObject_.AddState(state.id, sending(state.onEnterMessage), sending(state.onExecMessage),
                            sending(state.onFixedExecMessage), sending(state.onExitMessage));
    if (!states.empty()) SetState(startState);
}
