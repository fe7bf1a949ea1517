#pragma once
// Starts the game with a temporary profile, and opens the lucky shot, which no menu offers.
#include "engine/scene/Component.h"

class GalleryLuckyShot : public engine::Component {
public:
    engine::Ref<engine::SceneObject> page;  // destroyed when the game starts

    void Play();

private:
    engine::Routine Enter();
};
