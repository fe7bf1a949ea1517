#pragma once
// The zip of a bag's model: it follows the finger, and from there runs to its end as the bag opens. The opening itself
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
    engine::Vector3 from, to;  // the slider's positions, closed and open

    float gape = 0;  // 0 to 1: how far the sides are apart; animated

    void Pull(float share) { aim_ = share; }  // 0 to 1: how far the finger has pulled it; 0 lets it slip back
    void Open() { opens_ = true; }
    void Close();

    void OnLateFrame() override;

private:
    float aim_ = 0, opened_ = 0;  // 0: closed, 1: open
    bool opens_ = false;
};
