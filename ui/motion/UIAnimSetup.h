#pragma once
// Sets how fast a clip player plays its default clip.
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

class UIAnimSetup : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;
    float speed = 1;

    void OnCreate() override;
};
