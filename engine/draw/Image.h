#pragma once
// A picture's pixels in memory, for decoding, reading back and saving. Colours aren't multiplied by alpha here, only on
// the device; so transparent pixels keep their colours.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Image {
public:
    static constexpr int kMaxSide = 8192;

    Image() = default;
    Image(int width, int height, uint32_t fill = 0);

    int Width() const { return width_; }
    int Height() const { return height_; }
    bool IsEmpty() const { return pixels_.empty(); }

    // Red in the lowest byte, alpha in the highest; the first row is the top one.
    uint32_t* Pixels() { return pixels_.data(); }
    const uint32_t* Pixels() const { return pixels_.data(); }
    uint32_t* Row(int y) { return pixels_.data() + static_cast<size_t>(y) * width_; }
    const uint32_t* Row(int y) const { return pixels_.data() + static_cast<size_t>(y) * width_; }
    Color At(int x, int y) const;  // the nearest pixel for places outside
    void Set(int x, int y, const Color& color);

    Image Cut(int x, int y, int width, int height) const;  // transparent outside of this image
    void Paste(const Image& other, int x, int y);          // replaces what was there
    void TurnOver();                                       // the lowest row becomes the first
    void MultiplyAlpha();                                  // before uploading it
    void DivideAlpha();                                    // after reading it back

    // Reads a PNG or JPEG, also from untrusted sources. Empty when it can't be read or a side is longer than `maxSide`,
    // which is checked before memory is allocated; `problem` then says why.
    static Image Decode(std::string_view bytes, int maxSide = kMaxSide, std::string* problem = nullptr);
    static Image Load(const std::string& path);  // empty, and a line in the log, when it can't be read
    std::string EncodePng() const;
    bool SavePng(const std::string& path) const;  // false, and a line in the log, when it can't be written

private:
    int width_ = 0, height_ = 0;
    std::vector<uint32_t> pixels_;
};

}  // namespace engine
