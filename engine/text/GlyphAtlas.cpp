#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <cstring>

#include "engine/base/Log.h"

namespace engine {

GlyphAtlas& GlyphAtlas::Shared() {
    static GlyphAtlas atlas;
    return atlas;
}

GlyphAtlas::Area GlyphAtlas::TakeDirty() {
    Area dirty = dirty_;
    dirty_ = {};
    return dirty;
}

// Pictures stand side by side on shelves, with a pixel between them.
GlyphAtlas::Area GlyphAtlas::Add(int width, int height, const uint8_t* pixels) {
    if (width + 2 > kWidth) return {};
    if (shelfX_ + width + 2 > kWidth) {
        shelfY_ += shelfHeight_;
        shelfX_ = shelfHeight_ = 0;
    }
    int needed = shelfY_ + height + 2;
    if (needed > kGreatestHeight) {
        Log::Error("The atlas of letters is full");
        return {};
    }
    if (needed > height_) {
        while (height_ < needed) height_ = std::max(512, height_ * 2);
        pixels_.resize(static_cast<size_t>(kWidth) * height_);
    }
    Area area{shelfX_ + 1, shelfY_ + 1, width, height};
    for (int row = 0; row < height; ++row)
        std::memcpy(&pixels_[static_cast<size_t>(area.y + row) * kWidth + area.x], pixels + row * width, width);
    shelfX_ += width + 1;
    shelfHeight_ = std::max(shelfHeight_, height + 1);

    if (dirty_.Empty()) return dirty_ = area;
    int right = std::max(dirty_.x + dirty_.width, area.x + width);
    int bottom = std::max(dirty_.y + dirty_.height, area.y + height);
    dirty_.x = std::min(dirty_.x, area.x);
    dirty_.y = std::min(dirty_.y, area.y);
    dirty_.width = right - dirty_.x;
    dirty_.height = bottom - dirty_.y;
    return area;
}

}  // namespace engine
