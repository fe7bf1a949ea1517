#pragma once
// Runs up and down through the pictures of a sheet, by setting "_Frame" of its renderer's shared material.
#include <memory>

#include "engine/scene/Component.h"

namespace engine {
class Material;
}

class UVTileSequencer : public engine::Component {
public:
    bool forward = true;
    float frameCount = 1;
    float time = 0.1f;  // seconds for each picture

    void OnStart() override;
    void OnFrame() override;

private:
    double nextTime_ = -1;
    float frame_ = 0;
    std::shared_ptr<engine::Material> mat_;
    int frameCounter_ = 3;  // frames of the game until it begins
};
