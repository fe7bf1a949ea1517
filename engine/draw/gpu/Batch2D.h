#pragma once
// Draws flat shapes in the given order, with few draw calls: a shape joins an earlier one of the same texture, material
// and mask if it doesn't overlap anything in between.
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
    void BeginInPass(const Matrix4& viewProjection);  // while a camera draws, which has already set the view
    // `world` converts the shape's points to world space; `tint` multiplies its colours. The material gets the texture
    // as _MainTex; without a texture it uses its own, or plain colours. No material: the shader "Sprite". A material's
    // values are read when the batch ends or is flushed.
    void Draw(const Geometry2D& shape, const std::shared_ptr<Texture>& texture, const Matrix4& world = {},
              const Color& tint = {}, const std::shared_ptr<const Material>& material = nullptr);
    void Flush();       // draws now what was given so far
    void Show() const;  // the same, but keeps the shapes, so that they can be shown again
    void End() { Flush(); }

    // Until PopClip nothing is drawn outside of the rectangle. Can be nested.
    void PushClip(const Rect& area, const Matrix4& world = {});
    void PopClip();
    // Until PopMask the alpha of everything drawn is multiplied by the picture's, which is stretched or sliced over the
    // rectangle. Of nested masks only the innermost picture counts, but the rectangles of all.
    void PushMask(const std::shared_ptr<const Sprite>& sprite, const Rect& area, const Matrix4& world = {});
    void PopMask();

private:
    struct Group;  // shapes that are drawn together
    struct Area {  // on the screen, whose sides are at -1 and 1
        Vector2 low, high;
    };
    bool Clip();  // clips vertices_ and indices_; false when nothing is left
    Area Covered() const;
    Group& GroupFor(const std::shared_ptr<Texture>& texture, const std::shared_ptr<const Material>& material,
                    const Area& area);

    Matrix4 viewProjection_;
    std::vector<Group> groups_;
    size_t groupCount_ = 0;       // groups in use; the others are kept to reuse their memory
    std::vector<Vector4> clips_;  // planes, four for each rectangle; a point in front of all of them is inside
    std::vector<int> openMasks_;  // indices into masks_
    std::vector<pipeline::Mask> masks_;
    std::vector<Vertex2D> vertices_;  // of the current shape, in world space
    std::vector<uint32_t> indices_;
};

}  // namespace engine
