#pragma once
// Something visible in the user interface: a picture, a text, a shape of your own. Override OnPopulateMesh, and call
// SetDirty when its result would change. That isn't needed when the rectangle's size changes.
#include <memory>

#include "engine/draw/Geometry2D.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace engine {

class Material;
class Texture;

// Components on a graphic's object that change its mesh or its material.
class MeshModifier {
public:
    virtual void ModifyMesh(Geometry2D& mesh) = 0;  // called whenever the mesh was built again

protected:
    ~MeshModifier() = default;
};
class MaterialModifier {
public:
    virtual std::shared_ptr<Material> GetModifiedMaterial(const std::shared_ptr<Material>& base) = 0;

protected:
    ~MaterialModifier() = default;
};

class Graphic : public Component {
public:
    bool touchable = true;  // touches don't go through to what lies behind
    Insets touchMargin;     // how far around the rectangle it takes them as well

    const Color& GetColor() const { return color_; }
    void SetColor(const Color& color);
    float Alpha() const { return color_.a; }
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }

    // nullptr: the default material. Other graphics may share it; OwnMaterial makes a copy for this one.
    const std::shared_ptr<Material>& GetMaterial() const { return material_; }
    void SetMaterial(std::shared_ptr<Material> material);
    std::shared_ptr<Material> OwnMaterial();

    RectTransform& OwnRect() const { return *RectTransform::Of(Owner()); }
    void SetDirty() { dirty_ = true; }
    virtual bool Covers(Vector2 localPoint) const;  // whether a touch there hits it

    // For the canvas.
    const Geometry2D& Mesh();
    unsigned MeshVersion() const { return version_; }  // a new number for each mesh that any graphic builds
    const std::shared_ptr<Material>& ShownMaterial();
    virtual std::shared_ptr<Texture> MainTexture() { return nullptr; }  // none: plain colours
    Color tint;  // multiplies its colours; controls show their state with it

protected:
    // Fills the mesh, which is empty. Points are relative to the pivot.
    virtual void OnPopulateMesh(Geometry2D& mesh) = 0;
    virtual std::shared_ptr<Material> BaseMaterial() { return material_; }

private:
    void Renew();

    Color color_;
    std::shared_ptr<Material> material_, shownMaterial_;
    Geometry2D mesh_;
    Rect meshRect_;
    unsigned version_ = 0;
    bool dirty_ = true;
    bool ownsMaterial_ = false;
};

}  // namespace engine
