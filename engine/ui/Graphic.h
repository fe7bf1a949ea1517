#pragma once
// Something that shows in the user interface: a picture, a text, a shape of your own. Override OnPopulateMesh, and call
// SetDirty when its outcome would change; the size of the rectangle is looked after.
#include <memory>

#include "engine/draw/Geometry2D.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace engine {

class Material;
class Texture;

// Components beside a graphic that change how it looks.
class MeshModifier {
public:
    virtual void ModifyMesh(Geometry2D& mesh) = 0;  // whenever it was made anew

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

    // None: the usual one. Others may have been given the same; Own makes a copy for this graphic.
    const std::shared_ptr<Material>& GetMaterial() const { return material_; }
    void SetMaterial(std::shared_ptr<Material> material);
    std::shared_ptr<Material> OwnMaterial();

    RectTransform& OwnRect() const { return *RectTransform::Of(Owner()); }
    void SetDirty() { dirty_ = true; }
    virtual bool Covers(Vector2 localPoint) const;  // whether a touch there is for it

    // For the canvas.
    const Geometry2D& Mesh();
    unsigned MeshVersion() const { return version_; }  // another one for each mesh that any graphic has had
    const std::shared_ptr<Material>& ShownMaterial();
    virtual std::shared_ptr<Texture> MainTexture() { return nullptr; }  // none: plain colours
    Color tint;  // multiplies its colours, as a button does that is pressed

protected:
    // The mesh is empty; points count from the pivot.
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
