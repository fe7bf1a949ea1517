#include "stage/effects/TexShiftManager.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/draw/Material.h"
#include "engine/scene/Type.h"

using engine::Material;
using engine::Vector2;

DESCRIBE_RECORD(TexShiftManager::TexShiftDesc) {
    FIELDS(material, dt, shift, smooth);
}

DESCRIBE(TexShiftManager) {
    FIELDS(texShiftDescs);
}

static void ShiftMainTexture(Material* material, Vector2 shift, double shifts) {
    static const engine::PropertyName texture("_MainTex");
    if (!material) return;
    auto offset = [&](float scale, double way) { return scale > 0 ? static_cast<float>(way - std::floor(way)) : 0; };
    const Vector2 scale = material->TextureScale(texture);
    material->SetTiling(texture, scale, {offset(scale.x, shift.x * shifts), offset(scale.y, shift.y * shifts)});
}

void TexShiftManager::AddMaterial(const std::shared_ptr<Material>& mat, float dt, Vector2 shift, bool smooth) {
    if (std::ranges::count(texShiftDescs, mat, &TexShiftDesc::material) == 0)
        texShiftDescs.push_back({.material = mat, .shift = shift});
    ChangeMaterial(mat, dt, shift, smooth);
}

void TexShiftManager::ChangeMaterial(const std::shared_ptr<Material>& mat, float dt, Vector2 shift, bool smooth) {
    for (TexShiftDesc& desc : texShiftDescs)
        if (desc.material == mat) desc = {mat, dt, shift, smooth};
}

void TexShiftManager::RemoveMaterial(const std::shared_ptr<Material>& mat) {
    Material* material = mat.get();
    const auto found = std::ranges::find(texShiftDescs, mat, &TexShiftDesc::material);
    if (found == texShiftDescs.end()) return;
    ShiftMainTexture(material, {}, 0);
    texShiftDescs.erase(found);
}

void TexShiftManager::OnFrame() {
    for (const auto& [material, dt, shift, smooth] : texShiftDescs) {
        const double shifts = dt == 0 ? 0 : TimeManager::time() / dt;
        ShiftMainTexture(material.get(), shift, smooth ? shifts : std::floor(shifts));
    }
}

void TexShiftManager::OnEnd() {
    for (const TexShiftDesc& desc : texShiftDescs) ShiftMainTexture(desc.material.get(), {}, 0);
}
