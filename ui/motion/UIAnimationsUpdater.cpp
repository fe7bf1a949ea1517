#include "ui/motion/UIAnimationsUpdater.h"

#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "ui/motion/InterpolatedTimeEffects.h"

DESCRIBE(UIAnimationsUpdater) {
    FIELDS(AvoidPause);
}

void UIAnimationsUpdater::OnStart() {
    for (engine::ClipPlayer* player : Owner().GetAllBelow<engine::ClipPlayer>(true)) anims_.emplace_back(player);
    interpTimeEffects_ = engine::World::FindFirst<InterpolatedTimeEffects>();
}

void UIAnimationsUpdater::OnFrame() {
    const TimeManager* time = TimeManager::Instance();
    if (!AvoidPause && !(time && time->MasterSource()->IsPaused())) return;
    TimeSource* clock = interpTimeEffects_ ? interpTimeEffects_->TimeSource() : nullptr;
    if (!clock) return;
    for (const auto& player : anims_) {
        engine::ClipState* clip = player && player->IsPlaying() ? player->Find() : nullptr;
        if (clip) clip->SetTime(clip->Time() + clock->DeltaTime() * clip->speed);
    }
}
