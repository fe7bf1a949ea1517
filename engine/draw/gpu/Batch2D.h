#pragma once
// Draws flat shapes in the order in which they are given, in few calls to the device: a shape joins an earlier one of
// the same look as long as nothing that lies between them is covered.
//
//     batch.Begin(camera.ViewProjection());
//     batch.Draw(panel.geometry, panel.sprite->texture, panel.Owner().WorldMatrix());
//     batch.PushClip(viewport.rect, viewport.Owner().WorldMatrix());
//     ... the rows of a list
//     batch.PopClip();
//     batch.End();
#include <memory>
#include <vector>

#include "engine/draw/Geometry2D.h"

namespace engine {

class Material;
class Sprite;
class Texture;
namespace pipeline {
struct Mask;
}

class Batch2D {
public:
    Batch2D();
    ~Batch2D();

    void Begin(const Matrix4& viewProjection);
    void BeginInPass(const Matrix4& viewProjection);  // while a camera draws, which has set up the device
    // `world` takes the shape's points into the world; `tint` multiplies its colours. The texture reaches the material
    // as _MainTex; without one the material's own is taken, else plain colours. No material: pictures as they are. A
    // material is asked for its values when the batch ends or is flushed.
    void Draw(const Geometry2D& shape, const std::shared_ptr<Texture>& texture, const Matrix4& world = {},
              const Color& tint = {}, const std::shared_ptr<const Material>& material = nullptr);
    void Flush();       // what was given so far is drawn now
    void Show() const;  // the same, but it is kept and can be shown again
    void End() { Flush(); }

    // From now on nothing shows outside of the rectangle. Nests.
    void PushClip(const Rect& area, const Matrix4& world = {});
    void PopClip();
    // From now on things are as opaque as the picture is, stretched or sliced over the rectangle. Of nested ones the
    // innermost counts, inside the rectangles of all.
    void PushMask(const std::shared_ptr<const Sprite>& sprite, const Rect& area, const Matrix4& world = {});
    void PopMask();

private:
    struct Group;  // shapes that are drawn together
    struct Area {  // on the screen, whose sides are at -1 and 1
        Vector2 low, high;
    };
    bool Clip();  // the points at hand; false when nothing is left of them
    Area Covered() const;
    Group& GroupFor(const std::shared_ptr<Texture>& texture, const std::shared_ptr<const Material>& material,
                    const Area& area);

    Matrix4 viewProjection_;
    std::vector<Group> groups_;
    size_t groupCount_ = 0;       // those behind are kept for their memory
    std::vector<Vector4> clips_;  // planes, four for each rectangle; a point in front of all of them is inside
    std::vector<int> openMasks_;  // places in masks_
    std::vector<pipeline::Mask> masks_;
    std::vector<Vertex2D> vertices_;  // of the shape at hand, in the world
    std::vector<uint32_t> indices_;
};

}  // namespace engine
