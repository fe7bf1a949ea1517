#pragma once
// Flat shapes for the user interface, sprites, lines and particles: points with colours and places in a texture, and
// the triangles between them. An element keeps its own, and fills it anew only when it changes.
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
    // Where it begins. Horizontal: left, right. Vertical: bottom, top. Radial90: around the corner at the bottom left,
    // top left, top right, bottom right. Radial180 and 360: bottom, left, top, right.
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
    // Corners from the lower left one on, clockwise.
    void AddQuad(const Vertex2D& a, const Vertex2D& b, const Vertex2D& c, const Vertex2D& d);
    void AddQuad(const Rect& rect, const Rect& uv, const Color& color);
    // Drawn without a texture.
    void AddRect(const Rect& rect, const Color& color) { AddQuad(rect, {0, 0, 1, 1}, color); }
    void AddSprite(const Sprite& sprite, const Rect& rect, const Color& color);  // stretched
    // The borders keep their size, times `borderScale`, and shrink only where the rectangle is too small for them.
    void AddSliced(const Sprite& sprite, const Rect& rect, const Color& color, bool middle = true,
                   float borderScale = 1);
    void AddTiled(const Sprite& sprite, const Rect& rect, const Color& color,
                  float scale = 1);  // from the lower left on
    void AddFilled(const Sprite& sprite, const Rect& rect, const Color& color, const SpriteFill& fill);
};

}  // namespace engine
