#pragma once
// A state machine that content defines: each state names the methods of the machine's object that are called.
#include <string>
#include <vector>

#include "core/FSMObject.h"

class FiniteStateMachine : public engine::Component {
public:
    enum class UpdateFunction { Update, LateUpdate, FixedUpdate };
    struct StateType {
        int id = 0;
        std::string onEnterMessage, onExecMessage, onFixedExecMessage, onExitMessage;  // called with the clock's time
    };

    bool manualUpdate = false;  // true: only ForceUpdate() drives it
    UpdateFunction updateFunction = UpdateFunction::Update;
    std::vector<StateType> states;
    int startState = 0;

    int State() const { return fsmObject_.State(); }
    void SetState(int state) { fsmObject_.SetState(state); }
    int PrevState() const { return fsmObject_.PrevState(); }
    engine::Ref<::TimeSource> TimeSource() const { return fsmObject_.timeSource; }
    // Without a clock, no method is called.
    void SetTimeSource(engine::Ref<::TimeSource> source) { fsmObject_.timeSource = source; }
    void ForceUpdate() { fsmObject_.Update(); }

    void OnStart() override;
    void OnFrame() override { UpdateIn(UpdateFunction::Update); }
    void OnLateFrame() override { UpdateIn(UpdateFunction::LateUpdate); }
    void OnFixedStep() override { UpdateIn(UpdateFunction::FixedUpdate); }

private:
    void UpdateIn(UpdateFunction step) {
        if (!manualUpdate && step == updateFunction) fsmObject_.Update();
    }
    Vosk::Core::FSMObject<engine::SceneObject*, int> fsmObject_;
};
