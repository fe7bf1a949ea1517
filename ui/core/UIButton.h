#pragma once
// A button of touch widgets: a sprite with a flat box that fingers meet, and a look for each state. The UI manager
// drives it and tells its signals, all of which pass the button.
#include "core/Signal.h"
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/ui/Placing.h"

class UIButton : public engine::Component {
public:
    enum class StateType { Normal, MouseOver, Pressed, Disabled };

    // Of several touches in one frame only the first is told, to buttons that obey these.
    static inline engine::PerRun<bool> enablePressSignals{true}, enableReleaseSignals{true};
    bool shouldDisablePressSignal = true, shouldDisableReleaseSignal = true;

    engine::Ref<engine::SceneObject> normal, onHover, onPressed, disabled;  // two states may share one
    int inputLayer = 0;                                                     // higher ones are met first
    engine::Insets resizeOffset;  // around a text that the button takes its size from
    engine::Vector2 minSize;      // pixels, then
    Vosk::Core::Signal onPressedEvent, onReleaseEvent, onReleaseOutsideEvent;
    Vosk::Core::Signal onMouseOverEvent, onMouseOutEvent;
    Vosk::Core::Signal onEnableEvent, onDisableEvent;

    engine::Vector2 mouseOrTouchPosition;  // pixels; of the finger that drives it
    int touchFingerId = -1;

    StateType State() const { return state_; }
    void SetState(StateType state);  // a handler may change it again: that counts
    bool IsDisabled() const { return state_ == StateType::Disabled; }
    bool Contains(engine::Vector2 worldPoint) const;

    void OnCreate() override { SetState(StateType::Normal); }
    void OnEnable() override;

private:
    const Vosk::Core::Signal* SignalTo(StateType state) const;  // nullptr: nobody is told

    StateType state_ = StateType::Disabled;
    int changes_ = 0;
};
