#include "engine/draw/Screen.h"

#include <algorithm>

namespace engine {

void Screen::SetSize(int width, int height) {
    width_ = std::max(width, 1);
    height_ = std::max(height, 1);
}

void Screen::SetRenderScale(float scale) {
    renderScale_ = Clamp(scale, 0.1f, 1.0f);
}

}  // namespace engine
