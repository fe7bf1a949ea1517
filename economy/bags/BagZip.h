#pragma once
// The zip of a bag's model: it follows the finger, and then the bag's animation runs it to its end. The opening itself
// is drawn by the shader Bag.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

class BagZip : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Renderer> cloth;
    engine::Ref<engine::SceneObject> slider;
    engine::Vector3 from, to;  // the slider's way

    float opened = 0;  // share of that way; animated
    float gape = 0;    // 0 to 1: how far the sides are apart; animated

    void Pull(float share) { aim_ = share; }  // 0 lets it slip back
    float Shown() const { return std::max(pulled_, opened); }
    void Close() { aim_ = pulled_ = 0; }

    void OnLateFrame() override;

private:
    float aim_ = 0, pulled_ = 0;
};
