#pragma once
// Scrolls a texture of its renderer's own material, on and on or to and fro.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class ScrollingUVs : public engine::Component {
public:
    int materialIndex = 0;
    std::string textureName = "_MainTex";
    engine::Vector2 uvAnimationRate{1, 0};  // a second
    bool autoRewind = true;                 // it turns round at the limits
    engine::Vector2 minUV, maxUV{1, 1};
    engine::Vector2 uvJumpRate;  // added at each turn of an axis that jumps
    bool jumpForX = false, jumpForY = false;

    void OnCreate() override { uvOffset_ = minUV; }
    void OnFrame() override;

private:
    void Scroll(float engine::Vector2::* axis, bool jumps);

    engine::Vector2 uvOffset_, direction_{1, 1};
};
