#include "ui/effects/LinearBlur.h"

#include <cstddef>

using engine::Image;

namespace {

// Sums of the colours in the window.
struct Window {
    int red = 0, green = 0, blue = 0;

    void Add(uint32_t pixel, int sign) {
        red += sign * static_cast<int>(pixel & 255);
        green += sign * static_cast<int>(pixel >> 8 & 255);
        blue += sign * static_cast<int>(pixel >> 16 & 255);
    }
    uint32_t Mean(int size) const {
        auto mean = [size](int sum) { return static_cast<uint32_t>((sum + size / 2) / size); };
        return mean(red) | mean(green) << 8 | mean(blue) << 16 | 0xFF000000u;
    }
};

}  // namespace

Image LinearBlur::OneDimensialBlur(const Image& image, int radius, bool horizontal) {
    const int length = horizontal ? image.Width() : image.Height(), lines = horizontal ? image.Height() : image.Width();
    const int step = horizontal ? 1 : image.Width(), nextLine = horizontal ? image.Width() : 1;
    Image blurred(image.Width(), image.Height());
    for (int line = 0; line < lines; ++line) {
        const uint32_t* from = image.Pixels() + static_cast<ptrdiff_t>(line) * nextLine;
        uint32_t* to = blurred.Pixels() + static_cast<ptrdiff_t>(line) * nextLine;
        // Beyond an edge, its pixel is repeated.
        auto at = [&](int i) { return from[static_cast<ptrdiff_t>(engine::Clamp(i, 0, length - 1)) * step]; };
        Window window;
        for (int i = -radius; i <= radius; ++i) window.Add(at(i), 1);
        for (int i = 0; i < length; ++i) {
            to[static_cast<ptrdiff_t>(i) * step] = window.Mean(2 * radius + 1);
            window.Add(at(i - radius), -1);
            window.Add(at(i + radius + 1), 1);
        }
    }
    return blurred;
}

Image LinearBlur::Blur(Image image, int radius, int iterations) {
    for (int i = 0; i < iterations; ++i) image = OneDimensialBlur(OneDimensialBlur(image, radius, true), radius, false);
    return image;
}
