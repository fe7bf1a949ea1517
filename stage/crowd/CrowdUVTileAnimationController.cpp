#include "stage/crowd/CrowdUVTileAnimationController.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Time.h"
#include "stage/crowd/CrowdManager.h"
#include "stage/crowd/UVTileSequencerControllable.h"
#include "ui/motion/TransformShaker.h"

using Fill = UVTileSequencerControllable::FillBehaviour;

DESCRIBE(CrowdUVTileAnimationController) {
    FIELDS(crowdGroupId, exultYOffset, exultStandUpDuration);
    METHODS(IsExulting);
}

static constexpr int kStandingUp = 1;      // index of the animation
static constexpr float kLiftStep = 0.05f;  // seconds

void CrowdUVTileAnimationController::OnCreate() {
    baseYValue_ = Owner().Position().y;
    highYValue_ = baseYValue_ + exultYOffset;
    exultStandUpSpeed_ = 1 / std::max(exultStandUpDuration, kLiftStep);
    tileSequencer_ = Get<UVTileSequencerControllable>();
    transformShaker_ = Get<TransformShaker>();
}

void CrowdUVTileAnimationController::OnEnable() {
    CrowdManager* crowd = CrowdManager::Get();
    if (crowd && crowd->crowdEnabled) {
        SitDown();
        SetShaking(true);
    }
    lifting_ = StartRoutine(Lift());
    if (crowd) crowd->Subscribe(*this);
}

void CrowdUVTileAnimationController::OnDisable() {
    SitDown();
    lifting_.Stop();
    SetHeight(baseYValue_);
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->Unsubscribe(*this);
}

void CrowdUVTileAnimationController::Exult(bool autoSitDown) {
    if (!autoSitDown && std::exchange(isExulting_, true)) return;  // it stands already, and goes on cheering
    if (tileSequencer_) tileSequencer_->Play(kStandingUp, autoSitDown ? Fill::ForthAndBack : Fill::GoToNextAndLoop);
}

void CrowdUVTileAnimationController::SitDown() {
    if (tileSequencer_) tileSequencer_->Play(kStandingUp, Fill::GoToPreviousAndLoop, true);
    isExulting_ = false;
}

engine::Routine CrowdUVTileAnimationController::Lift() {
    for (double last = engine::Time::Now();; co_await engine::Seconds(kLiftStep)) {
        const float passed = engine::Time::Now() - std::exchange(last, engine::Time::Now());
        const float y = Owner().Position().y, step = (highYValue_ - baseYValue_) * exultStandUpSpeed_ * passed;
        if (isExulting_ && y < highYValue_) {
            SetShaking(false);
            SetHeight(std::min(y + step, highYValue_));
        } else if (!isExulting_ && y > baseYValue_) {
            SetHeight(std::max(y - step, baseYValue_));
            if (y - step <= baseYValue_) SetShaking(true);
        }
    }
}

void CrowdUVTileAnimationController::SetHeight(float y) {
    const engine::Vector3 place = Owner().Position();
    Owner().SetPosition({place.x, y, place.z});
}

void CrowdUVTileAnimationController::SetShaking(bool shaking) {
    if (transformShaker_) transformShaker_->shakeEnabled = shaking;
}
