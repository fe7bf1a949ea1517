#pragma once
// The pictures of all letters used so far, one byte a pixel: the distance from the letter's edge. 128 is the edge, more
// is inside; 0 and 255 are reached kReach pixels from the edge. So letters can be drawn at any size, and an outline, a
// soft shadow or a glow only needs another threshold.
#include <cstdint>
#include <vector>

namespace engine {

class GlyphAtlas {
public:
    static constexpr int kWidth = 2048;
    static constexpr int kGreatestHeight = 4096;
    static constexpr int kPixelsPerEm = 64;
    static constexpr int kReach = 12;

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
        bool Empty() const { return width <= 0 || height <= 0; }
    };

    static GlyphAtlas& Shared();

    int Height() const { return height_; }                    // grows; what was there keeps its place
    const uint8_t* Pixels() const { return pixels_.data(); }  // rows of kWidth bytes, the upper one first
    Area TakeDirty();                                         // what has changed since the last call

    // Adds a picture with `width` * `height` bytes, and returns its area: empty when the atlas is full.
    Area Add(int width, int height, const uint8_t* pixels);

private:
    std::vector<uint8_t> pixels_;
    int height_ = 0;
    int shelfX_ = 0, shelfY_ = 0, shelfHeight_ = 0;
    Area dirty_;
};

}  // namespace engine
