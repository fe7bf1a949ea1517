#pragma once
// Draws a sprite in the 3D world.
#include "engine/base/EnumNames.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/Renderer.h"

namespace engine {

class Sprite;

enum class SpriteDrawMode { Simple, Sliced, Tiled };
template <>
struct EnumNames<SpriteDrawMode> {
    static constexpr EnumName<SpriteDrawMode> names[] = {
        {"Simple", SpriteDrawMode::Simple}, {"Sliced", SpriteDrawMode::Sliced}, {"Tiled", SpriteDrawMode::Tiled}};
};

class SpriteRenderer : public Renderer {
public:
    std::shared_ptr<const Sprite> sprite;
    Color color;
    SpriteDrawMode drawMode = SpriteDrawMode::Simple;
    Vector2 size;               // in metres, for Sliced and Tiled
    float unitsPerMetre = 100;  // of the picture

    Bounds WorldBounds() const override;
    int SlotCount() const override { return sprite ? 1 : 0; }
    const Material* SlotMaterial(int) const override { return SharedMaterial().get(); }
    void Draw(RenderPass& pass, int slot) override;

private:
    Rect Place() const;  // relative to the object
    Geometry2D shape_;
};

}  // namespace engine
