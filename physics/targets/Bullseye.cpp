#include "physics/targets/Bullseye.h"

#include "match/clock/MotionTime.h"
#include "match/GameplayManager.h"
#include "physics/targets/TargetLine.h"
#include "physics/targets/TargetsManager.h"

using engine::Vector3;

DESCRIBE(Bullseye, TargetBase) {}

void Bullseye::Setup(const TargetSetup& setup) {
    TargetBase::Setup(setup);
    worldStartPos_ = ToWorld(setup.start);
    worldEndPos_ = ToWorld(setup.end);
    speed_ = Distance(worldStartPos_, worldEndPos_) > 0 ? setup.speed : 0;
    Play(spawnTime);
    Move(CurrentMotionTime());
    SetupMovementRail();
}

void Bullseye::Play(double time) {
    startTime_ = time;
    pauseStartTime_.reset();
    Move(time);
}

void Bullseye::Move(double time) {
    currentTime_ = time;
    Owner().SetPosition(GetFutureWorldPosition(time));
}

void Bullseye::Pause() {
    if (!pauseStartTime_) pauseStartTime_ = currentTime_;
}

void Bullseye::Resume() {
    startTime_ += currentTime_ - std::exchange(pauseStartTime_, {}).value_or(currentTime_);
}

void Bullseye::OnUpdate(StateData& data) {
    TargetBase::OnUpdate(data);
    if (IsMoving()) Move(CurrentMotionTime());
}

Vector3 Bullseye::GetFutureWorldPosition(double matchTime) const {
    if (!IsMoving()) return worldStartPos_;
    const double paused = currentTime_ - pauseStartTime_.value_or(currentTime_);
    float ways = speed_ * (matchTime - startTime_ - paused) / Distance(worldStartPos_, worldEndPos_);
    return Lerp(worldStartPos_, worldEndPos_, engine::PingPong(ways, 1));
}

std::array<int, 2> Bullseye::CurrentCells(int first, int way) const {
    if (!IsMoving()) return {first, first};
    float share = Distance(worldStartPos_, Owner().Position()) / Distance(worldStartPos_, worldEndPos_);
    float cells = engine::Clamp01(share) * static_cast<float>(way);
    return {first + engine::FloorToInt(cells), first + engine::CeilToInt(cells)};
}

// --- The rail that it moves on

void Bullseye::ShowRail(bool shown) {
    if (movementRail_) movementRail_->SetActive(shown);
}

void Bullseye::SetupMovementRail() {
    ShowRail(IsMoving());
    TargetsManager* manager = TargetsManager::Get();
    if (!IsMoving() || !manager || !manager->TargetLinePref) return;
    if (!movementRail_) {
        movementRail_ = engine::World::Clone(*manager->TargetLinePref);
        engine::World::Keep(*movementRail_);
    }
    movementRail_->SetName(engine::Str("movementRail_", uniqueId));
    movementRail_->Get<TargetLine>()->Stretch(worldStartPos_, worldEndPos_);
}
