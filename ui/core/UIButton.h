#pragma once
// A touch widget: a sprite with a 2D collider, and an object to show for each state. UIManager drives it and makes it
// send its signals, all of which pass the button.
#include "core/Signal.h"
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/ui/Placing.h"

class UIButton : public engine::Component {
public:
    enum class StateType { Normal, MouseOver, Pressed, Disabled };

    // If several fingers touch in one frame, only the first one sends press and release signals. Buttons whose
    // `shouldDisable` flags are false always send theirs.
    static inline engine::PerRun<bool> enablePressSignals{true}, enableReleaseSignals{true};
    bool shouldDisablePressSignal = true, shouldDisableReleaseSignal = true;

    engine::Ref<engine::SceneObject> normal, onHover, onPressed, disabled;  // two states may share one
    int inputLayer = 0;                                                     // a touch goes to the highest one
    engine::Insets resizeOffset;  // pixels around a text that sets the size of the button
    engine::Vector2 minSize;      // pixels; only for such a button
    Vosk::Core::Signal onPressedEvent, onReleaseEvent, onReleaseOutsideEvent;
    Vosk::Core::Signal onMouseOverEvent, onMouseOutEvent;
    Vosk::Core::Signal onEnableEvent, onDisableEvent;

    engine::Vector2 mouseOrTouchPosition;  // pixels; of the finger that drives it
    int touchFingerId = -1;

    StateType State() const { return state_; }
    void SetState(StateType state);  // if a handler changes it again, that state stays
    bool IsDisabled() const { return state_ == StateType::Disabled; }
    bool Contains(engine::Vector2 worldPoint) const;

    void OnCreate() override { SetState(StateType::Normal); }
    void OnEnable() override;

private:
    const Vosk::Core::Signal* SignalTo(StateType state) const;  // nullptr: no signal is sent

    StateType state_ = StateType::Disabled;
    int changes_ = 0;
};
