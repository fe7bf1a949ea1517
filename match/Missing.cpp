// Operations whose own sources are still to come: until those are linked, which then win, they do nothing. This file
// goes when nothing is missing any more.
#include "app/GameManager.h"
#include "match/GameplayManager.h"
#include "match/InputUtils.h"
#include "match/MiniGameData.h"
#include "match/PlayerInputs.h"
#include "match/PlayerShots.h"
#include "match/PlayerStats.h"
#include "match/ShootPosition.h"
#include "match/ShotsUtils.h"
#include "match/StateData.h"
#include "match/Wall.h"
#include "match/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallCamShakes.h"
#include "physics/ball/BallEffects.h"
#include "physics/ball/BallGraphics.h"
#include "physics/ball/BallSounds.h"
#include "physics/net/GoalNetPhysics.h"
#include "physics/targets/TargetBase.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/animation/AnimatorHandler.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "stage/lighting/LightingManager.h"
#include "stage/lighting/StageGraphicManager.h"

#define MISSING [[gnu::weak]]

MISSING engine::SceneObject* StateData::GetActiveBall() const {
    return {};
}
MISSING void StateData::DisablePlayerModels() {}
MISSING void StateData::StartGameTimer(double, float) {}
MISSING void StateData::OnStartGame(GameType, GameStartFlags, const TierData&) {}
MISSING void StateData::OnQuitGame() {}

MISSING MiniGameData MiniGameData::GetDefaultMinigameData() {
    return {};
}
MISSING std::string MiniGameData::toString() const {
    return {};
}

MISSING void GameplayManager::StartGame(GameType, GameStartFlags, const TierData&) {}
MISSING void GameplayManager::QuitGame(bool) {}
MISSING void GameplayManager::OnStartTouch() {}
MISSING void GameplayManager::OnExecTouch(bool) {}
MISSING void GameplayManager::OnEndTouch(bool) {}
MISSING void GameplayManager::ForcePrepareShot() {}
MISSING void GameplayManager::OnPracticeChangeDistance() {}
MISSING void GameplayManager::OnPracticeChangePosition() {}
MISSING void GameplayManager::SetPlayerAtDistance(ShotDistance) {}
MISSING void GameplayManager::SetPlayerAtPosition(PositioningType) {}
MISSING void GameplayManager::ChangeUseStriker() {}
MISSING void GameplayManager::ToggleTouchSpeed(bool, bool) {}
MISSING int GameplayManager::calculateSpeed(float, bool, const StateData&) const {
    return {};
}
MISSING void GameplayManager::OnSpawnTargets() {}
MISSING void GameplayManager::ChangeGoalMaterials(const std::vector<std::shared_ptr<engine::Material>>&) {}
MISSING void GameplayManager::IngameElementsHandling(bool) {}

MISSING void PlayerStats::AddTargetHit() {}
MISSING void PlayerStats::AddTargetMiss() {}
MISSING void PlayerStats::AddScore(TargetType, TargetPart) {}
MISSING void PlayerStats::AddSaved() {}
MISSING void PlayerStats::AddUnSaved(bool) {}

MISSING ShotsUtils::FlyingTime ShotsUtils::GetPerfectTouchSpeed(GameType, ShotDistance, const Vazizo::ShotAnim&, int,
                                                                float, int, int, int, float) {
    return {};
}
MISSING float ShotsUtils::GetShotHeight(ShotDistance, float) {
    return {};
}
MISSING ShotsUtils::ExitAngles ShotsUtils::GetExitAngles(GameType, ShotDistance, const Vazizo::ShotAnim&, float) {
    return {};
}
MISSING float ShotsUtils::GetLateralForce(int, GameType, const Vazizo::ShotAnim&, float, ShotDistance) {
    return {};
}

MISSING float InputUtils::dpi() {
    return {};
}
MISSING float InputUtils::screenInches() {
    return {};
}
MISSING float InputUtils::baseScreenInches() {
    return {};
}
MISSING void InputUtils::SetBaseScreenInches(float) {}
MISSING float InputUtils::screenToUnits() {
    return {};
}

MISSING void PlayerInputs::EnableInputs() {}
MISSING void PlayerInputs::DisableInputs() {}
MISSING void PlayerInputs::ResetInputs() {}
MISSING bool PlayerInputs::startTouch(engine::Vector2) {
    return {};
}
MISSING void PlayerInputs::updateTouch(engine::Vector2, float) {}
MISSING void PlayerInputs::endTouch(engine::Vector2) {}
MISSING bool PlayerInputs::ShouldEndTouch() const {
    return {};
}
MISSING float PlayerInputs::GetCurrentTouchSpeed() const {
    return {};
}
MISSING float PlayerInputs::GetCurrentTouchLength() const {
    return {};
}

MISSING ShootPosition::Offset ShootPosition::PlacePlayer(const StateData&, int) {
    return {};
}
MISSING void ShootPosition::RemovePlayer(int) {}
MISSING void ShootPosition::ResetFlags() {}
MISSING bool ShootPosition::HasPlayer(int) const {
    return {};
}
MISSING engine::Vector3 ShootPosition::GetPosition(const engine::SceneObject&, const Offset&, int) {
    return {};
}

MISSING void PlayerShots::OnStartGame(StateData&) {}
MISSING void PlayerShots::PrepareNewShot(StateData&) {}
MISSING void PlayerShots::PlaceStriker(bool, StateData&, bool) {}
MISSING void PlayerShots::MoveToNextPosition(StateData&, bool) {}
MISSING void PlayerShots::MoveToNextDistance(StateData&) {}
MISSING void PlayerShots::SetNewBarrierForPractice() {}
MISSING void PlayerShots::ComputeShotData(StateData&, BallPhysics*) {}
MISSING bool PlayerShots::CheckFutureWallCollsion(StateData&, const BallPhysics&, const engine::Vector3&, float) {
    return {};
}
MISSING void PlayerShots::PrepareAnim(StateData&, int&, float) {}
MISSING float PlayerShots::PlayShot(StateData&, float, float) {
    return {};
}
MISSING float PlayerShots::GetShotDurationFK() const {
    return {};
}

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

MISSING void BallBonus::Enable() {}
MISSING void BallBonus::Disable() {}
MISSING void BallBonus::SetGoldBonus(bool) {}
MISSING void BallBonus::ActivateFutureGoldBonus() {}
MISSING void BallBonus::SetThunderBonus(bool, bool) {}
MISSING void BallBonus::ResetBonusParticles() {}
MISSING void BallBonus::SetThunderProgress(int) {}
MISSING void BallBonus::AddThunderProgress(int) {}
MISSING void BallBonus::UpdateParams() {}
MISSING void BallBonus::ResetParams() {}
MISSING void BallBonus::UpdateBonusProgress(float) {}

MISSING void BallSounds::OnHit(const BallHit&) {}
MISSING engine::Routine BallSounds::OnShot(float) {
    co_return;
}
MISSING void BallSounds::PlayThunder(int, bool, float) {}
MISSING void BallSounds::StopThunderLoop() {}
MISSING void BallSounds::PlayGoldStart() {}
MISSING void BallSounds::PlayFireRing() {}

MISSING void BallEffects::OnHit(const BallHit&) {}
MISSING engine::Routine BallEffects::OnShot(engine::Ref<BallPhysics>, float) {
    co_return;
}

MISSING void BallCamShakes::OnHit(const BallHit&) {}

MISSING void BallGraphics::ResetMaterial() {}
MISSING void BallGraphics::SetRedAndBlueBall(bool) {}
MISSING engine::Routine BallGraphics::SetRedAndBlueBallWithDelay(bool, float) {
    co_return;
}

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

MISSING engine::Animator* AnimatorHandler::MasterAnimator() const {
    return {};
}
MISSING void AnimatorHandler::PlayAnimation(std::string_view, int, float) {}
MISSING void AnimatorHandler::CrossFade(std::string_view, float, int) {}
MISSING void AnimatorHandler::SetSpeed(float) {}
MISSING void AnimatorHandler::RequestUpdate(float) {}
MISSING void AnimatorHandler::SetFloatParameter(std::string_view, float) {}
MISSING void AnimatorHandler::SetBoolParameter(std::string_view, bool) {}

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

MISSING GameManager* GameManager::Instance() {
    return {};
}
MISSING void GameManager::StartGameplay(std::shared_ptr<const TierData>, int) {}
MISSING void GameManager::ResetGameplay() {}
MISSING void GameManager::SetupForOffgame(bool, bool) {}
MISSING void GameManager::IngameElementsHandling(bool) {}
