#pragma once
// Blurs a picture on the processor, by the mean of the pixels around each. Costs the same whatever the radius.
#include "engine/draw/Image.h"

class LinearBlur {
public:
    static engine::Image Blur(engine::Image image, int radius, int iterations);
    static engine::Image OneDimensialBlur(const engine::Image& image, int radius, bool horizontal);
};
