#pragma once
// Shrinks a text in the world until it fits.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class TextMesh;
}

class TextMeshBounds : public engine::Component {
public:
    engine::Vector2 bounds{1, 1};  // metres
    bool isDynamic = false;        // also whenever the text changes
    bool fillBounds = false;       // small texts grow
    engine::Ref<engine::TextMesh> textMesh;

    void UpdateInBounds();

    void OnCreate() override;
    void OnFrame() override;

private:
    std::string oldText_;
    float prevRatio_ = 1;  // its own scale
};
