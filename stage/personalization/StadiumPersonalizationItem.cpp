#include "stage/personalization/StadiumPersonalizationItem.h"

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/render/DevicePerformanceEvaluator.h"

using Item = StadiumPersonalizationItem;
using Kind = StadiumPersonalizationItemType;

template <>
struct engine::EnumNames<Kind> {
    static constexpr EnumName<Kind> names[] = {{"Smoke", Kind::Smoke},     {"SmallFlag", Kind::SmallFlag},
                                               {"BigFlag", Kind::BigFlag}, {"BackFlag", Kind::BackFlag},
                                               {"Banner", Kind::Banner},   {"Field", Kind::Field},
                                               {"None", Kind::None}};
};

DESCRIBE_AS("StadiumPersonalizationItem", Item) {
    FIELDS(stadiumPersonalizationItemType, isOptional, changingTextureName, useCustomVertexColor, vertexColorChannel,
           toggleMark);
}

void Item::OnEnable() {
    if (StadiumPersonalization* looks = StadiumPersonalization::Get()) looks->Subscribe(this);
}

void Item::OnDisable() {
    if (StadiumPersonalization* looks = StadiumPersonalization::Get()) looks->Unsubscribe(this);
}

// Other renderers may share the mesh, so this one gets a copy.
template <class Renderer>
static std::shared_ptr<engine::Mesh> OwnMesh(Renderer* renderer) {
    if (!renderer || !renderer->mesh) return nullptr;
    return renderer->mesh = std::make_shared<engine::Mesh>(*renderer->mesh);
}

void Item::ResetVertexColor() {
    if (!useCustomVertexColor) return;
    if (!currentMesh_) currentMesh_ = OwnMesh(Get<engine::MeshRenderer>());
    if (!currentMesh_) currentMesh_ = OwnMesh(Get<engine::SkinnedMeshRenderer>());
    if (!currentMesh_) return;
    currentMesh_->colors.resize(currentMesh_->positions.size(), engine::Color::Clear());
    for (engine::Color& color : currentMesh_->colors) {
        float* channels[] = {&color.r, &color.g, &color.b, &color.a};
        for (size_t i = 0; i < std::size(channels) && i < vertexColorChannel.size(); ++i)
            if (vertexColorChannel[i] != -1) *channels[i] = vertexColorChannel[i];
    }
    currentMesh_->Changed();
}

void Item::OnConfigurationComplete() {
    if (DevicePerformanceEvaluator::GetPerformanceMark() > toggleMark) return;
    for (engine::Renderer* renderer : Owner().GetAllBelow<engine::Renderer>(true)) renderer->SetEnabled(false);
}
