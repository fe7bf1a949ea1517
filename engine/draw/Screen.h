#pragma once
// The game's screen: the part of the window that it fills, or an imagined one when there is no window. Touches, cameras
// and layout use its pixels.
#include "engine/base/Math.h"

namespace engine {

class Screen {
public:
    static int Width() { return width_; }
    static int Height() { return height_; }
    static Vector2 Size() { return {static_cast<float>(width_), static_cast<float>(height_)}; }
    static void SetSize(int width, int height);

    // Everything is drawn at this share of the screen's width and height, and then stretched. Weak devices lower it.
    static float RenderScale() { return renderScale_; }
    static void SetRenderScale(float scale);

private:
    static inline int width_ = 540, height_ = 960;
    static inline float renderScale_ = 1;
};

}  // namespace engine
