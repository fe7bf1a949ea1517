#include "engine/draw/Renderer.h"

#include "engine/draw/Material.h"
#include "engine/draw/SortingLayers.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Renderer) {
    type.Field("materials", &Self::SharedMaterials, &Self::SetSharedMaterials);
    FIELDS(castsShadows, receivesShadows);
    PROPERTIES(SortingLayer);
    FIELDS(sortingOrder);
}

std::vector<Renderer*>& Renderer::All() {
    static std::vector<Renderer*> all;
    return all;
}

Renderer::Renderer() : place_(All().size()) {
    All().push_back(this);
}
Renderer::~Renderer() {
    All()[place_] = nullptr;
}

void Renderer::SetSortingLayer(const std::string& name) {
    sortingLayerNumber_ = SortingLayers::Number(name);
    sortingLayer_ = SortingLayers::Name(sortingLayerNumber_);
}

void Renderer::SetSharedMaterials(const std::vector<std::shared_ptr<Material>>& materials) {
    materials_ = materials;
    ownMaterials_ = 0;
}

std::shared_ptr<Material> Renderer::SharedMaterial(int slot) const {
    return slot >= 0 && slot < MaterialCount() ? materials_[slot] : nullptr;
}

void Renderer::SetSharedMaterial(std::shared_ptr<Material> material, int slot) {
    if (slot < 0) return;
    if (slot >= MaterialCount()) materials_.resize(slot + 1);
    materials_[slot] = std::move(material);
    ownMaterials_ &= ~(1u << slot);
}

std::shared_ptr<Material> Renderer::OwnMaterial(int slot) {
    std::shared_ptr<Material> material = SharedMaterial(slot);
    if (!material || ownMaterials_ >> slot & 1) return material;
    ownMaterials_ |= 1u << slot;
    return materials_[slot] = material->Copy();
}

}  // namespace engine
