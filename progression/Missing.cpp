// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/UIAchievementsMenu.h"
#include "progression/achievements/career.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialItem.h"
#include "progression/tutorial/TutorialManager.h"

MISSING auto Achievement::GetLevel() const -> int { return {}; }
MISSING auto Achievement::GetObjectiveForThisLevel() const -> int { return {}; }
MISSING auto AchievementsManager::AchievementEvent(std::string_view handler, const EventData& data) -> void {}
MISSING auto AchievementsManager::AchievementLevelRewardCollect(int levelId, bool success) -> void {}
MISSING auto AchievementsManager::AchievementLevelUpResponse(int levelId, bool success) -> void {}
MISSING auto AchievementsManager::GetCollectableAchievementsCount(bool otherUser) const -> int { return {}; }
MISSING auto AchievementsManager::GetLatestAchievements() const -> Achievements { return {}; }
MISSING auto AchievementsManager::GetTotalAchievementsCount(bool includeHidden) const -> int { return {}; }
MISSING auto AchievementsManager::IsInitialized() const -> bool { return {}; }
MISSING auto AchievementsManager::LoadFromServerLatestAchievements(const std::string& text) -> void {}
MISSING auto BoxTakedownChallengeManager::CheckSpawnCondition() -> void {}
MISSING auto BoxTakedownChallengeManager::Configure(const MiniGameData& gameData) -> void {}
MISSING auto BoxTakedownChallengeManager::EndChallenge() -> void {}
MISSING auto BoxTakedownChallengeManager::Instance() -> BoxTakedownChallengeManager* { return {}; }
MISSING auto BoxTakedownChallengeManager::OnShotMiss() -> void {}
MISSING auto BoxTakedownChallengeManager::OnShotStart() -> void {}
MISSING auto BoxTakedownChallengeManager::OnTryAgain() -> void {}
MISSING auto BoxTakedownChallengeManager::StartChallenge() -> void {}
MISSING auto LuckyShotManager::AreTherePrizesAvailable() const -> bool { return {}; }
MISSING auto LuckyShotManager::CanChangeWeather() const -> bool { return {}; }
MISSING auto LuckyShotManager::CurrentWeather() const -> WeatherType { return {}; }
MISSING auto LuckyShotManager::FreeShotAvailable() const -> bool { return {}; }
MISSING auto LuckyShotManager::GetNewPosition(bool stopEffectEnable, const engine::Vector3& gravity, float timestep, engine::Vector3& constAccel, engine::Vector3& velocity, float flyingTime, float shotTime, float shotDuration, const BallHit& lastHit) -> std::optional<engine::Vector3> { return {}; }
MISSING auto LuckyShotManager::GetPrizeData(int prizeIndex, bool previousPrize) const -> const PrizeData* { return {}; }
MISSING auto LuckyShotManager::GetRemainingTime() const -> float { return {}; }
MISSING auto LuckyShotManager::HasPreviousPrizeConfigurationId() const -> bool { return {}; }
MISSING auto LuckyShotManager::Instance() -> LuckyShotManager* { return {}; }
MISSING auto LuckyShotManager::OnBallMoved(BallPhysics& ball) -> void {}
MISSING auto LuckyShotManager::OnEnterChallenge() -> void {}
MISSING auto LuckyShotManager::OnFlipAnimationSeen() -> void {}
MISSING auto LuckyShotManager::OnLuckyShotPurchaseSuccessful() -> void {}
MISSING auto LuckyShotManager::OnNewData(const vazizo::lucky_shot& status) -> void {}
MISSING auto LuckyShotManager::OnPrizesCollected(bool isBag, BagCategory category) -> void {}
MISSING auto LuckyShotManager::OnResultResponse(const vazizo::minigame_response& response) -> void {}
MISSING auto LuckyShotManager::OnShotEnded() -> void {}
MISSING auto LuckyShotManager::OnShotStart(const engine::Vector3& startPosition) -> void {}
MISSING auto LuckyShotManager::QuitLuckyShot(bool goToMenu, bool keepGameplay) -> void {}
MISSING auto LuckyShotManager::SetConfigurationData(const vazizo::lucky_shot* status) -> void {}
MISSING auto LuckyShotManager::SetInitialVelocityWithOffset(const engine::Vector3& velocity) -> void {}
MISSING auto LuckyShotManager::SetInitialVelocityWithoutOffset(const engine::Vector3& velocity) -> void {}
MISSING auto LuckyShotManager::SetTutorialSeen() -> void {}
MISSING auto LuckyShotManager::SetWeather(WeatherType weather) -> void {}
MISSING auto LuckyShotManager::Setup() -> void {}
MISSING auto TutorialItem::CheckUnlockState() -> void {}
MISSING auto TutorialManager::AdvanceFreeKicksUnlockToPopupStep() -> void {}
MISSING auto TutorialManager::AnimateItems(bool animate) -> void {}
MISSING auto TutorialManager::BeginFreeKicksButtonUnlockAnimation() -> void {}
MISSING auto TutorialManager::CompleteFreeKicksUnlockPopupTutorialStep() -> void {}
MISSING auto TutorialManager::CompleteOpenTimedBagTutorialFlow() -> void {}
MISSING auto TutorialManager::EndTutorials() -> void {}
MISSING auto TutorialManager::EnsureOpenTimedBagTutorialAfterUnlock() -> void {}
MISSING auto TutorialManager::EnsureTimedBagFlowOnMainMenu() -> void {}
MISSING auto TutorialManager::GetStateDone(int id) const -> bool { return {}; }
MISSING auto TutorialManager::GetStateDone(std::string_view stateClass) const -> bool { return {}; }
MISSING auto TutorialManager::GetTutorialStateId() const -> int { return {}; }
MISSING auto TutorialManager::GetTutorialStateType() const -> std::string { return {}; }
MISSING auto TutorialManager::GetTutorialStep() const -> int { return {}; }
MISSING auto TutorialManager::GoToState(int stateId) -> bool { return {}; }
MISSING auto TutorialManager::GoToState(std::string_view stateClass) -> bool { return {}; }
MISSING auto TutorialManager::IsCompleted() const -> bool { return {}; }
MISSING auto TutorialManager::IsFreeKicksButtonUnlockSequenceComplete() -> bool { return {}; }
MISSING auto TutorialManager::IsFreeKicksNavBarTutorialActive() const -> bool { return {}; }
MISSING auto TutorialManager::IsFreeKicksUnlockPopupTutorialActive() const -> bool { return {}; }
MISSING auto TutorialManager::IsInFirstTutorialBotMatch() const -> bool { return {}; }
MISSING auto TutorialManager::IsInHardTutorial() const -> bool { return {}; }
MISSING auto TutorialManager::IsInState(int id) const -> bool { return {}; }
MISSING auto TutorialManager::IsInState(std::string_view stateClass) const -> bool { return {}; }
MISSING auto TutorialManager::IsInStep(int step) const -> bool { return {}; }
MISSING auto TutorialManager::IsInTutorial() const -> bool { return {}; }
MISSING auto TutorialManager::IsTimedBagTutorialBlockingMainMenu() const -> bool { return {}; }
MISSING auto TutorialManager::IsUsable(const ITutorialAffectedItem* item) -> bool { return {}; }
MISSING auto TutorialManager::OnConnectionLost(bool requested) -> void {}
MISSING auto TutorialManager::OnTimedBagBecameReady() -> void {}
MISSING auto TutorialManager::RestoreMainMenuAfterTimedBagReward() -> void {}
MISSING auto TutorialManager::SessionStart(int tutorialStateId, const std::vector<int>& completedStates) -> void {}
MISSING auto TutorialManager::ShouldBlockTutorialBagCooldownClick(const TimedBag* bag) const -> bool { return {}; }
MISSING auto TutorialManager::ShowNavBarHomeTutorial() -> void {}
MISSING auto TutorialManager::ShowUnlockPopupPlayTutorial() -> void {}
MISSING auto TutorialManager::Step() -> void {}
MISSING auto UIAchievementsMenu::InvalidateAchievementsUI() -> void {}
MISSING auto career::SendCareerAchievementEvent(const std::string& updateType) -> void {}
