#pragma once
// Keeps textures that the device no longer needs, for the next one of the same shape. Figures are repainted for every
// match, and making and deleting such large blocks each time would fragment the heap.

namespace engine {

class SpareTextures {
public:
    struct Shape {
        int width, height, mipmaps;
        bool isTarget;  // of a render texture
        bool operator==(const Shape&) const = default;
    };

    static unsigned Take(const Shape& shape);  // with its old contents; 0 when there is none
    static void Give(const Shape& shape, unsigned id);
};

}  // namespace engine
