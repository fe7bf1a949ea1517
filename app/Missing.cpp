// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "app/AssetBundleDownloadsManager.h"
#include "app/BotProfileCreator.h"
#include "app/GameFeatureFlags.h"
#include "app/GameFeatureFlagsUI.h"
#include "app/GameManager.h"
#include "app/GameSettings.h"
#include "app/GameSettingsUI.h"
#include "app/opponent/AIPlayerDatabase.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/ContentPackage.h"
#include "app/packages/DownloadsManager.h"
#include "app/resources/FrameDelayer.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "engine/scene/Routine.h"
#include "protocol/leaderboard_award.h"
#include "protocol/user_info_update.h"
#include "services/ads/VideoAdsData.h"

MISSING auto AIPlayerDatabase::GetRandomName(std::string_view excludeName, std::string_view languageId) -> std::string { return {}; }
MISSING auto AssetBundleDownloadsManager::FinalizeDownloadError(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::FinalizeDownloadSuccess(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::FinalizeLoadFromCache(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::FinalizeLoading(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::FindPack(const std::string& name) const -> const AssetBundlePackState* { return {}; }
MISSING auto AssetBundleDownloadsManager::GetIsPackLoaded(const std::string& name) const -> bool { return {}; }
MISSING auto AssetBundleDownloadsManager::GetIsRequestInCache(const std::string& name) const -> bool { return {}; }
MISSING auto AssetBundleDownloadsManager::GetManifestName() const -> std::string { return {}; }
MISSING auto AssetBundleDownloadsManager::InitializeDownload(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::InitializeLoadFromCache(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::InitializeLoading(AssetBundlePackState& pack) -> void {}
MISSING auto AssetBundleDownloadsManager::InvalidateManifest() -> void {}
MISSING auto AssetBundleDownloadsManager::IsSubscribed(const IListener* listener) const -> bool { return {}; }
MISSING auto AssetBundleDownloadsManager::LoadRequest(const Names& packageNames) -> void {}
MISSING auto AssetBundleDownloadsManager::OnCreate() -> void {}
MISSING auto AssetBundleDownloadsManager::OnFrame() -> void {}
MISSING auto AssetBundleDownloadsManager::SetNoNewRequests() -> void {}
MISSING auto AssetBundleDownloadsManager::SetRequestLoadInRam(const std::string& name, bool keep, bool delayUnloads) -> void {}
MISSING auto AssetBundleDownloadsManager::SetRequestsLoadInRam(const Names& names, bool keep) -> void {}
MISSING auto AssetBundleDownloadsManager::SetRequestsPriority(const Names& foreground, const Names& backgroundPrimary, bool promoteOnly) -> void {}
MISSING auto AssetBundleDownloadsManager::SetUpdateListenersImmediately(bool immediately) -> void {}
MISSING auto AssetBundleDownloadsManager::Subscribe(IListener* listener) -> void {}
MISSING auto AssetBundleDownloadsManager::SynchBundleIdsWithServer() -> void {}
MISSING auto AssetBundleDownloadsManager::Unsubscribe(IListener* listener) -> void {}
MISSING auto AssetBundles2::AssetBundleManager2::PreLoadAssetBundle(Name manifest, Name package) -> Download { return {}; }
MISSING auto AssetBundles2::Utility::GetPlatformName() -> std::string { return {}; }
MISSING auto BotProfileCreator::GetRandomBotLevel(int minimumLevel) -> int { return {}; }
MISSING auto ContentPackage::LoadAsset(std::string_view name) const -> std::shared_ptr<const PackageAsset> { return {}; }
MISSING auto DownloadsManager::GetAssetBundleDownloadOperation(const std::string& stageName) const -> Operation { return {}; }
MISSING auto DownloadsManager::GetCurrentDownloadOperation(int& stageId) const -> Operation { return {}; }
MISSING auto FrameDelayedObjectActivationRequest::Execute(int step) -> bool { return {}; }
MISSING auto GameFeatureFlags::Current() -> GameFeatureFlagsSO& { static GameFeatureFlagsSO none{}; return none; }
MISSING auto GameFeatureFlagsUI::ApplyMainMenu(UIMainPage* mainPage) -> void {}
MISSING auto GameFeatureFlagsUI::ApplyUserPanel(UIUserPanel* userPanel) -> void {}
MISSING auto GameManager::BuyProductByPurchaseId(const std::string& purchaseId, int showMode, float visibilityDelay) -> void {}
MISSING auto GameManager::CanSeeLuckyShot() const -> bool { return {}; }
MISSING auto GameManager::CheckCompetitionPrize() -> void {}
MISSING auto GameManager::CheckFacebookInviteLogin() -> void {}
MISSING auto GameManager::CheckFacebookInvitePrize() -> void {}
MISSING auto GameManager::CheckFacebookLoginName() -> void {}
MISSING auto GameManager::CheckFacebookLoginPrize() -> void {}
MISSING auto GameManager::CheckFirstSessionGift() -> void {}
MISSING auto GameManager::CheckFreeSpin() -> void {}
MISSING auto GameManager::CheckLuckyShot() -> void {}
MISSING auto GameManager::CheckPromotionPopup() -> void {}
MISSING auto GameManager::CheckRateIt() -> void {}
MISSING auto GameManager::CheckRewardedLinksPopup() -> void {}
MISSING auto GameManager::CheckShowLastCompetitionLeagueResult() -> void {}
MISSING auto GameManager::CheckUpdateConfigNeeded() -> void {}
MISSING auto GameManager::CheckUpgradeGameInvite() -> void {}
MISSING auto GameManager::CheckUpgradeGamePrize() -> void {}
MISSING auto GameManager::CheckUpgradeInfoPanel() -> void {}
MISSING auto GameManager::CheckUserInfoUpdateDataDelayed() -> void {}
MISSING auto GameManager::CheckWelcomeBonus() -> void {}
MISSING auto GameManager::CheckWhatsNewPopup() -> void {}
MISSING auto GameManager::EndGameplay(bool fromRewardPage) -> void {}
MISSING auto GameManager::FacebookInviteLoginAlreadyShown(int level) const -> bool { return {}; }
MISSING auto GameManager::FreeCoinsBonusAmount() const -> int { return {}; }
MISSING auto GameManager::GetLastFacebookFriendsInviteDate(engine::DateTime& date) const -> bool { return {}; }
MISSING auto GameManager::GetLeaderboardAward(const vazizo::leaderboard_result* result) const -> std::optional<vazizo::leaderboard_award> { return {}; }
MISSING auto GameManager::GetTimeString(double span) -> std::string { return {}; }
MISSING auto GameManager::GoToPage(std::string_view page) -> void {}
MISSING auto GameManager::InitSession() -> void {}
MISSING auto GameManager::IsFreeCoinsBonusReady(bool checkInternet) const -> bool { return {}; }
MISSING auto GameManager::KeepRoles(bool newPos) -> void {}
MISSING auto GameManager::MustDelayUserInfoUpdate() -> bool { return {}; }
MISSING auto GameManager::OnAbortMatch(std::string_view condition) -> void {}
MISSING auto GameManager::OnChangingToPage(std::string_view page, bool immediately) -> void {}
MISSING auto GameManager::OnConnectionLost(bool forced, bool doLogin) -> void {}
MISSING auto GameManager::OnConsolationPrizeReceived(const vazizo::user_info_update* updateData) -> void {}
MISSING auto GameManager::OnEquipBall(const BallJsonData* data) -> void {}
MISSING auto GameManager::OnFrame() -> void {}
MISSING auto GameManager::OnLeaderboardDataReceived(const vazizo::leaderboard& data) -> void {}
MISSING auto GameManager::OnNetworkNotReachable() -> void {}
MISSING auto GameManager::OnPurchaseProductResponse(const vazizo::purchase_product_result& data, const std::vector<vazizo::user_info_update>& product_updates) -> void {}
MISSING auto GameManager::OnStart() -> void {}
MISSING auto GameManager::Reward(Action finalAction) -> engine::Routine { co_return; }
MISSING auto GameManager::SetPlayedInCurrentCompetition() -> void {}
MISSING auto GameManager::StartMultiplayerGameplayConfirm(GameplayTypes eType, bool isStartingPlayer) -> void {}
MISSING auto GameManager::StartReward(Action finalAction) -> engine::RoutineHandle { return {}; }
MISSING auto GameManager::StartSpecialEventGame(bool shootingRace) -> void {}
MISSING auto GameManager::StopReward() -> void {}
MISSING auto GameManager::SwitchRoles(bool newPos) -> void {}
MISSING auto GameManager::TimeToNextFreeCoinsBonus() const -> float { return {}; }
MISSING auto GameManager::TimeToNextFreeSpin() const -> float { return {}; }
MISSING auto GameSettings::BotCharacterFilter() -> CharacterFilterFlag { return {}; }
MISSING auto GameSettings::Current() -> GameSettingsSO& { static GameSettingsSO none{}; return none; }
MISSING auto GameSettings::IsOfficialKitEnabled(std::string_view officialKitName) -> bool { return {}; }
MISSING auto GameSettingsUI::EnforceMalePlayerCustomization() -> void {}
MISSING auto LevelPerceptionManager::GetVisiblePlayerLevel(const std::string& playerId, int currentLevel) const -> int { return {}; }
MISSING auto LevelPerceptionManager::OnMatchWithPlayer(const std::string& playerId, int playerLevel, int referenceLevel) -> bool { return {}; }
MISSING auto LevelPerceptionManager::RemovePlayer(const std::string& playerId) -> void {}
MISSING auto OtherUserDataStorage::Clear() -> void {}
MISSING auto OtherUserDataStorage::GetOpponentDisplayName() const -> std::string { return {}; }
MISSING auto OtherUserDataStorage::GetOpponentIdForImage() const -> std::string { return {}; }
MISSING auto OtherUserDataStorage::GetOpponentIdForServer() const -> std::string { return {}; }
MISSING auto OtherUserDataStorage::GetRealOpponentId() const -> std::string { return {}; }
MISSING auto OtherUserDataStorage::MatchEnded() -> void {}
MISSING auto OtherUserDataStorage::OnUserDataReceived(const vazizo::user_data& record) -> void {}
MISSING auto OtherUserDataStorage::SetBotOpponent(const std::string& fakeAvatarId, std::string displayName, int botLevel, std::string_view difficulty, int levelLock) -> void {}
MISSING auto OtherUserDataStorage::SetRealOpponent(const std::string& userId, const std::string& fakeAvatarId, const std::string& displayName, const std::string& fakeDisplayName, int level) -> void {}
MISSING auto ResourcesUnloaderManager::RequestUnloadUnusedAssets(bool gcCollect, float delay) -> void {}
