#include "engine/ui/Graphic.h"

#include <utility>

#include "engine/draw/Material.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Graphic) {
    type.Needs<RectTransform>();
    type.Field("color", &Self::GetColor, &Self::SetColor);
    type.Field("material", &Self::GetMaterial, &Self::SetMaterial);
    FIELDS(touchable, touchMargin);
}

void Graphic::SetColor(const Color& color) {
    if (color == color_) return;
    color_ = color;
    SetDirty();
}

void Graphic::SetMaterial(std::shared_ptr<Material> material) {
    material_ = std::move(material);
    ownsMaterial_ = false;
    SetDirty();
}

std::shared_ptr<Material> Graphic::OwnMaterial() {
    if (!ownsMaterial_) {
        std::shared_ptr<Material> base = BaseMaterial();
        SetMaterial(base ? base->Copy() : std::make_shared<Material>("Sprite"));
        ownsMaterial_ = true;
    }
    return material_;
}

bool Graphic::Covers(Vector2 point) const {
    Rect area = OwnRect().LocalRect();
    Vector2 size = area.Size() + touchMargin.Total();
    return Rect{area.x - touchMargin.left, area.y - touchMargin.bottom, size.x, size.y}.Contains(point);
}

const Geometry2D& Graphic::Mesh() {
    Rect rect = OwnRect().LocalRect();
    if (!dirty_ && rect == meshRect_) return mesh_;
    meshRect_ = rect;
    Renew();
    return mesh_;
}

const std::shared_ptr<Material>& Graphic::ShownMaterial() {
    if (dirty_) Renew();
    return shownMaterial_;
}

void Graphic::Renew() {
    static unsigned versions = 0;
    version_ = ++versions;
    dirty_ = false;
    mesh_.Clear();
    OnPopulateMesh(mesh_);
    shownMaterial_ = BaseMaterial();
    for (Component* component : Owner().Components()) {
        if (!component || !component->IsEnabled()) continue;
        if (auto* modifier = dynamic_cast<MeshModifier*>(component); modifier && !mesh_.IsEmpty())
            modifier->ModifyMesh(mesh_);
        if (auto* modifier = dynamic_cast<MaterialModifier*>(component))
            shownMaterial_ = modifier->GetModifiedMaterial(shownMaterial_);
    }
}

}  // namespace engine
