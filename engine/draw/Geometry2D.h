#pragma once
// Triangles for the user interface, sprites, lines and particles: vertices with colours and texture coordinates. A
// graphic of the user interface keeps its shape, and rebuilds it only when it changes.
#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Sprite;

struct Vertex2D {
    Vector3 position;
    Vector2 uv;
    uint32_t color = 0xFFFFFFFF;  // Color::Bytes
};

// Which part of a picture shows, as in progress bars and clocks.
struct SpriteFill {
    enum class Method { Horizontal, Vertical, Radial90, Radial180, Radial360 };
    Method method = Method::Horizontal;
    // Index of where it starts. Horizontal: left, right. Vertical: bottom, top. Radial90, around the corner: bottom
    // left, top left, top right, bottom right. Radial180, around the side, and Radial360: bottom, left, top, right.
    int origin = 0;
    float amount = 1;
    bool clockwise = true;
};

class Geometry2D {
public:
    std::vector<Vertex2D> vertices;
    std::vector<uint32_t> indices;  // three for each triangle

    void Clear();
    bool IsEmpty() const { return indices.empty(); }
    // Corners are given clockwise, starting at the lower left.
    void AddQuad(const Vertex2D& a, const Vertex2D& b, const Vertex2D& c, const Vertex2D& d);
    void AddQuad(const Rect& rect, const Rect& uv, const Color& color);
    // For drawing without a texture.
    void AddRect(const Rect& rect, const Color& color) { AddQuad(rect, {0, 0, 1, 1}, color); }
    void AddSprite(const Sprite& sprite, const Rect& rect, const Color& color);  // stretched
    // The borders keep their size, times `borderScale`, and shrink only where the rectangle is too small for them.
    void AddSliced(const Sprite& sprite, const Rect& rect, const Color& color, bool middle = true,
                   float borderScale = 1);
    void AddTiled(const Sprite& sprite, const Rect& rect, const Color& color,
                  float scale = 1);  // starts at the lower left
    void AddFilled(const Sprite& sprite, const Rect& rect, const Color& color, const SpriteFill& fill);
};

}  // namespace engine
