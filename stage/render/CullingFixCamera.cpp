#include "stage/render/CullingFixCamera.h"

#include "engine/draw/gpu/Frustum.h"
#include "engine/scene/Type.h"

DESCRIBE(CullingFixCamera) {
    type.Needs<engine::Camera>();
}

// The box around the corners of the frustum.
static engine::Bounds BoundsOfView(const engine::Matrix4& viewProjection) {
    const engine::Matrix4 toWorld = viewProjection.Inverse();
    engine::Bounds bounds{toWorld.Project({}), {}};
    for (float x : {-1.0f, 1.0f})
        for (float y : {-1.0f, 1.0f})
            for (float z : {-1.0f, 1.0f}) bounds.Include(toWorld.Project({x, y, z}));
    return bounds;
}

void CullingFixCamera::AddRenderer(CullingFix& item) {
    item.SetVisibility(true);
    list_.Add(&item);
}

void CullingFixCamera::BeforeCulling(engine::Camera& camera) {
    if (&camera.Owner() != &Owner()) return;
    const engine::Frustum frustum(camera.ViewProjection());
    const engine::Bounds view = BoundsOfView(camera.ViewProjection());
    for (CullingFix* item : list_) {
        const engine::Bounds bounds = item->GetMeshBounds();
        item->SetVisibility(frustum.Touches(bounds) && view.Intersects(bounds));
    }
}
