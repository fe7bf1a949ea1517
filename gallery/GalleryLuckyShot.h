#pragma once
// Starts the game with a new profile that is thrown away afterwards, and goes to the lucky shot, which no menu offers.
#include "engine/scene/Component.h"

class GalleryLuckyShot : public engine::Component {
public:
    engine::Ref<engine::SceneObject> page;  // leaves when the game comes

    void Play();

private:
    engine::Routine Enter();
};
