#pragma once
// Blurs a picture on the CPU: each pixel becomes the mean of those around it. The radius doesn't change the cost.
#include "engine/draw/Image.h"

class LinearBlur {
public:
    static engine::Image Blur(engine::Image image, int radius, int iterations);
    static engine::Image OneDimensialBlur(const engine::Image& image, int radius, bool horizontal);
};
