#include "stage/render/CullingFix.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "stage/render/CullingFixCamera.h"

DESCRIBE(CullingFix) {
    type.Needs<engine::MeshRenderer>();
}

void CullingFix::SetVisibility(bool flag) {
    Get<engine::MeshRenderer>()->SetEnabled(flag);
}

engine::Bounds CullingFix::GetMeshBounds() const {
    return Get<engine::MeshRenderer>()->WorldBounds();
}

void CullingFix::OnEnable() {
    if (CullingFixCamera* camera = CullingFixCamera::Get()) camera->AddRenderer(*this);
}

void CullingFix::OnDisable() {
    if (CullingFixCamera* camera = CullingFixCamera::Get()) camera->RemoveRenderer(*this);
}
