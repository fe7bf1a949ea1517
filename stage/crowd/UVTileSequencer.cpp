#include "stage/crowd/UVTileSequencer.h"

#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "stage/effects/ShadersProperties.h"

DESCRIBE(UVTileSequencer) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(forward, frameCount, time);
}

void UVTileSequencer::OnStart() {
    mat_ = Get<engine::MeshRenderer>()->SharedMaterial();
}

void UVTileSequencer::OnFrame() {
    if (frameCounter_ > 0 && --frameCounter_ > 0) return;
    if (!mat_ || frameCount < 2 || engine::Time::Now() < nextTime_) return;
    nextTime_ = engine::Time::Now() + time;
    forward = forward ? frame_ < frameCount - 1 : frame_ <= 0;
    frame_ += forward ? 1 : -1;
    mat_->Set(ShadersProperties::Ids().frameId, frame_);
}
