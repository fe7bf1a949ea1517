#pragma once
// Sets the sun and the ambient light, with a state for each kind of scene.
#include "core/FSMObject.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Light;
}

enum class LightStates {
    None,
    Goalkeeper,
    Striker,
    Bags,
    CupReward,
    CupPresentation,
    Career,
    Scene3D,
    Scene3DLerp,
    Reward
};

class LightingManager : public engine::Component {
public:
    static LightingManager* Instance();  // the one created last
    void SetState(LightStates state) { fsm_.SetState(state); }
    LightStates State() const { return fsm_.State(); }

    void OnCreate() override;
    void OnFrame() override { fsm_.Update(); }

private:
    void AddStates();
    void Turn(const engine::Vector3& angles);
    void ShowShadows(bool shown);
    // Approach() moves sun and ambient light towards a look, by a share of what is left.
    struct Look {
        engine::Vector3 angles;
        float intensity, ambientIntensity;
        engine::Color ambient;
    };
    void Approach(const Look& look, float share);
    void Blend(const Look& look, float t);  // `t` runs from 0 to 1; afterwards it changes nothing more

    Vosk::Core::FSMObject<LightingManager*, LightStates> fsm_;
    engine::Ref<engine::Light> light_;
    engine::Vector3 initialEuler_;  // of the object as it was authored
    double enteredAt_ = 0;          // game time of the state's start
    bool blended_ = false;
};
