#pragma once
// A switch that shows one of two objects. Its button's click is bound to OnToggleClick.
#include "core/Signal.h"
#include "engine/scene/Component.h"

class UIToggleGameObjectSwapper : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> onGo, offGo;
    Vosk::Core::Signal OnToggleSignal = Vosk::Core::Signal::Create<bool>();  // by the player, not by code

    bool IsOn() const { return isOn_; }
    void SetIsOn(bool value);
    void OnToggleClick();

private:
    bool isOn_ = false;
};
