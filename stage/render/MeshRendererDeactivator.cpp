#include "stage/render/MeshRendererDeactivator.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

DESCRIBE_RECORD(MeshRendererDeactivator::MeshRendererGroup) {
    FIELDS(meshRenderers);
}

DESCRIBE(MeshRendererDeactivator) {
    FIELDS(Groups);
}

void MeshRendererDeactivator::Switch(int idx, bool enabled) {
    if (idx < 0 || idx >= std::ssize(Groups)) return;
    for (engine::Renderer* renderer : Groups[static_cast<size_t>(idx)].meshRenderers)
        if (renderer) renderer->SetEnabled(enabled);
}
