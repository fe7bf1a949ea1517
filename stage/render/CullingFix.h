#pragma once
// Has its object's mesh culled by the CullingFixCamera, which is stricter with large boxes than the engine.
#include "core/collections/IntrusiveList.h"
#include "engine/base/Math.h"

class CullingFix : public Vosk::Core::IntrusiveListNode<CullingFix> {
public:
    void SetVisibility(bool flag);
    engine::Bounds GetMeshBounds() const;  // in the world

    void OnEnable() override;
    void OnDisable() override;
};
