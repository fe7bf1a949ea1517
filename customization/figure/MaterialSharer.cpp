#include "customization/figure/MaterialSharer.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

DESCRIBE(MaterialSharer) {
    FIELDS(rendererToShareWith);
}
DESCRIBE(MaterialHolder) {
    FIELDS(Materials);
}

void MaterialSharer::Init() {
    myRenderer_ = Get<engine::Renderer>();
}

void MaterialSharer::OnMaterialChanged() {
    if (!myRenderer_) Init();
    if (!myRenderer_) return;
    for (engine::Renderer* other : rendererToShareWith) {
        if (!other) continue;
        std::vector<std::shared_ptr<engine::Material>> materials;
        bool copiedAny = false;
        for (int slot = 0; slot < myRenderer_->MaterialCount(); ++slot) {
            const std::shared_ptr<engine::Material> own = myRenderer_->SharedMaterial(slot);
            materials.push_back(own ? own->Copy() : other->SharedMaterial(slot));
            copiedAny |= own != nullptr;
        }
        if (copiedAny) other->SetSharedMaterials(materials);
    }
}
