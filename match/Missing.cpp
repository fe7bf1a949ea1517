// Operations whose own sources are still to come: until those are linked, which then win, they do nothing. This file
// goes when nothing is missing any more.
#include "match/Wall.h"
#include "match/WallManager.h"
#include "physics/net/GoalNetPhysics.h"
#include "physics/targets/TargetBase.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "stage/lighting/LightingManager.h"
#include "stage/lighting/StageGraphicManager.h"

#define MISSING [[gnu::weak]]

MISSING void Wall::Setup(const WallData&) {}
MISSING engine::Vector3 Wall::GetFutureWallWorldPosition(float) const {
    return {};
}
MISSING void Wall::SmothOffsetToTime(float, float) {}
MISSING void Wall::ResetOffset() {}
MISSING void Wall::OnUpdate(StateData&) {}

MISSING void WallManager::ResetWallConfigTargetRace() {}
MISSING void WallManager::SetWallConfigTargetRace(const std::vector<int>&) {}
MISSING void WallManager::ResetWallConfigFreeKicks() {}
MISSING void WallManager::SetWallConfigFreeKicks(const std::vector<int>&) {}
MISSING void WallManager::OnStartGame(StateData&) {}
MISSING void WallManager::Setup(StateData&) {}
MISSING void WallManager::ShowWall() {}
MISSING void WallManager::ShowWall(const WallData&) {}
MISSING void WallManager::ShowWallForBotMpMatch() {}
MISSING void WallManager::ShowWallInGoalKeeper() {}
MISSING void WallManager::ResetWallCountInGK(int) {}
MISSING void WallManager::HideWall() {}
MISSING void WallManager::UpdateWalls(StateData&) {}
MISSING void WallManager::PlaceWall(const engine::Vector3&, WallPosition, const std::vector<int>&) {}

MISSING bool GoalNetPhysics::SphereCast(const engine::Vector3&, float, const engine::Vector3&, float, Hit&, bool) {
    return {};
}
MISSING bool GoalNetPhysics::IsOnPositiveSide(int, const engine::Vector3&) {
    return {};
}
MISSING engine::Vector3 GoalNetPhysics::FixPenetrationError(int, bool, const engine::Vector3&) {
    return {};
}

MISSING const TargetBase::TypeData& TargetBase::GetTypeData(TargetType) {
    static const TargetBase::TypeData none;
    return none;
}

MISSING void TargetsManager::OnStartGame(StateData&) {}
MISSING void TargetsManager::OnQuitGame() {}
MISSING void TargetsManager::UpdateTargets(StateData&) {}
MISSING void TargetsManager::OnPlayerPositionChanged() {}
MISSING void TargetsManager::cleanAllTarget() {}
MISSING void TargetsManager::freeAllTarget(bool) {}
MISSING void TargetsManager::freeRandomTarget(bool) {}
MISSING void TargetsManager::FreeTargetById(int) {}
MISSING void TargetsManager::UpdateClientState(const std::vector<vazizo::target>&, bool, bool) {}
MISSING void TargetsManager::UpdateState(const std::vector<vazizo::target>&) {}
MISSING bool TargetsManager::OnTargetTrigger(int, engine::Collider&, const engine::Vector3&, const engine::Vector3&,
                                             TargetHit&, TargetType) {
    return {};
}
MISSING bool TargetsManager::OnAngleTargetTrigger(int, engine::Collider&, const engine::Vector3&,
                                                  const engine::Vector3&, TargetHit&) {
    return {};
}
MISSING bool TargetsManager::SphereCast(int, const engine::Vector3&, const engine::Vector3&, const engine::Vector3&,
                                        TargetHit&) {
    return {};
}
MISSING std::vector<TargetBase*> TargetsManager::GetActiveTargets() const {
    return {};
}
MISSING engine::Vector3 TargetsManager::GetAutoAimOffset(int, const engine::Vector3&, float) const {
    return {};
}
MISSING void TargetsManager::addWallBlock(int) {}
MISSING void TargetsManager::removeWallBlock(int) {}

MISSING void CameraShake::RandomShake(float, float, float) {}
MISSING void CameraShake::Shake(const engine::Vector3&, float, float, float) {}
MISSING void CameraShake::ResetShake() {}
MISSING void CameraShake::UpdateShake(float) {}

MISSING CameraManager* CameraManager::Instance() {
    return {};
}
MISSING void CameraManager::Init(StateData&) {}
MISSING void CameraManager::SetState(CamStates) {}
MISSING CameraManager::CamFovByAspectRatio CameraManager::GetCurrentCamFovData() const {
    return {};
}
MISSING engine::Camera* CameraManager::cam() const {
    return {};
}
MISSING CameraShake* CameraManager::shake() const {
    return {};
}

MISSING LightingManager* LightingManager::Instance() {
    return {};
}
MISSING void LightingManager::SetState(LightStates) {}

MISSING StageGraphicManager* StageGraphicManager::Instance() {
    return {};
}
MISSING void StageGraphicManager::LoadLastStage() {}
MISSING void StageGraphicManager::PreloadStageIfNeverLoaded(const std::string&) {}
MISSING void StageGraphicManager::InterruptLoading() {}
MISSING void StageGraphicManager::SetStageActive(bool) {}
MISSING void StageGraphicManager::SetPlayerLightActive(bool) {}
MISSING void StageGraphicManager::SetupOffgameAmbientLight() {}
MISSING void StageGraphicManager::SetupIngameAmbientLight() {}
MISSING int StageGraphicManager::LoadPercent() const {
    return {};
}
MISSING bool StageGraphicManager::IsLoaded() const {
    return {};
}
MISSING engine::SceneObject* StageGraphicManager::LoadedStage() const {
    return {};
}

MISSING void UIIngamePage::OnShow(UIPage*) {}
MISSING void UIIngamePage::OnExit(UIPage*) {}
MISSING int UIIngamePage::PlayerHits() const {
    return {};
}
MISSING void UIIngamePage::SetPlayerHits(int) {}
MISSING int UIIngamePage::OpponentHits() const {
    return {};
}
MISSING void UIIngamePage::SetOpponentHits(int) {}
MISSING void UIIngamePage::OnPlayerScoreChanged(const TargetHit&) {}
MISSING void UIIngamePage::OnPenaltyShotGoal(bool) {}
MISSING void UIIngamePage::OnPenaltyShotMiss(bool) {}
MISSING void UIIngamePage::SetVisibleHitShotOppDest(bool, int) {}
MISSING void UIIngamePage::ShowTimeCountdown() {}
MISSING bool UIIngamePage::IsCountdownActive() const {
    return {};
}
MISSING void UIIngamePage::ShowGeneralNotice(const std::string&, GeneralNoticeTypes, float) {}
MISSING void UIIngamePage::ShowGoalNotice(bool) {}
MISSING void UIIngamePage::ShowSuperCharged() {}
MISSING void UIIngamePage::ShowGoldBonus() {}
MISSING void UIIngamePage::HideNotices() {}
MISSING void UIIngamePage::HidePlayerPointsNotice() {}
MISSING void UIIngamePage::SetupFramesForShots() {}
MISSING void UIIngamePage::SetupFramesForPracticeShots() {}
MISSING void UIIngamePage::OnSetupNewShot() {}
MISSING void UIIngamePage::ResetFeintsToggle() {}
MISSING void UIIngamePage::SetFeintToggleOnChangeTurn(bool) {}
MISSING bool UIIngamePage::IsBarrierToggleOn() const {
    return {};
}
MISSING void UIIngamePage::UpdateWindUi(float, float, bool) {}
MISSING void UIIngamePage::ShowTouchSpeed(bool, int, float) {}
MISSING void UIIngamePage::HideTouchSpeed() {}
