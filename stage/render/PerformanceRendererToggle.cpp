#include "stage/render/PerformanceRendererToggle.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "stage/render/DevicePerformanceEvaluator.h"

DESCRIBE(PerformanceRendererToggle) {
    FIELDS(toggleMark);
}

void PerformanceRendererToggle::OnEnable() {
    const bool shown = DevicePerformanceEvaluator::GetPerformanceMark() > toggleMark;
    for (auto* renderer : Owner().GetAllBelow<engine::Renderer>(true)) renderer->SetEnabled(shown);
    for (auto* particles : Owner().GetAllBelow<engine::ParticleSystem>(true)) particles->SetEmission(shown);
}
