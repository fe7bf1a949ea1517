#pragma once
// Methods that the animation events of bags and rewards call.
#include "engine/scene/Component.h"

class GenericEvents : public engine::Component {
public:
    void PlayZipSound();
    void PlayLandingSound();
    void EquipTokenEffectReveal();  // the screen flashes
    void RewardPositionPlayers() {}
    void PushRewardPopup();  // closes the front popup
};
