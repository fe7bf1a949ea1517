#pragma once
// What the animations of bags and rewards call by their events.
#include "engine/scene/Component.h"

class GenericEvents : public engine::Component {
public:
    void PlayZipSound();
    void PlayLandingSound();
    void EquipTokenEffectReveal();  // the screen flashes
    void RewardPositionPlayers() {}
    void PushRewardPopup();  // takes the front popup away
};
