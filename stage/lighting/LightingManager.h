#pragma once
// The scene's sun and the light around it, as one of a few looks.
#include "engine/scene/Component.h"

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
    void SetState(LightStates state);
};
