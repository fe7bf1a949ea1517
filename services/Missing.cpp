// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "services/platform/FacebookManager.h"
#include "services/platform/GDPRManager.h"
#include "services/platform/VazizoNewsfeed.h"
#include "services/platform/VazizoRewardedLinks.h"
#include "services/platform/VazizoSocialPlatformManager.h"
#include "services/platform/ZororuVuruRu.h"

MISSING auto FacebookManager::CheckPermission(Text permission) const -> bool { return {}; }
MISSING auto FacebookManager::IsInitialized() const -> bool { return {}; }
MISSING auto FacebookManager::IsLoggedIn() const -> bool { return {}; }
MISSING auto FacebookManager::LogOut() -> void {}
MISSING auto FacebookManager::RefreshPermissionsDeclined() -> void {}
MISSING auto FacebookManager::Token() const -> std::string { return {}; }
MISSING auto FacebookUtil::GetGraphApiPictureUrl(const std::string& facebookId, int pictureResolution) -> std::string { return {}; }
MISSING auto GDPRManager::HandleVideoRequest(std::function<void()> action) -> void {}
MISSING auto GDPRManager::Initialize(const std::string& userId, const std::string& countryCode, const std::string& token) -> void {}
MISSING auto GDPRManager::OnOptionsTargetedAdsAllowed() -> void {}
MISSING auto GDPRManager::OnOptionsTargetedAdsRevoked() -> void {}
MISSING auto GDPRManager::OnPrivacyPolicyOk() -> void {}
MISSING auto GDPRManager::OnPrivacyPolicyWithAdConsentResponse(bool given) -> void {}
MISSING auto GDPRManager::OnTargetedAdsConsentChoice(bool isRevokingConsent, bool adConsentIsGiven) -> void {}
MISSING auto GDPRManager::OpenLinkToPrivacyPolicy() -> void {}
MISSING auto GDPRManager::TargetedAdsConsentIsGiven() const -> bool { return {}; }
MISSING auto VazizoNewsfeed::AreThereShowableUrgents() const -> bool { return {}; }
MISSING auto VazizoNewsfeed::DismissBoard() -> void {}
MISSING auto VazizoNewsfeed::GetMessagesCount() const -> int { return {}; }
MISSING auto VazizoNewsfeed::GetUnreadMessagesCount() const -> int { return {}; }
MISSING auto VazizoNewsfeed::Instance() -> VazizoNewsfeed* { return {}; }
MISSING auto VazizoNewsfeed::ParametersCheckIsAllowed() -> bool { return {}; }
MISSING auto VazizoNewsfeed::SetPayingUser(bool isPaying) -> void {}
MISSING auto VazizoNewsfeed::ShowBoard() -> void {}
MISSING auto VazizoNewsfeed::ShowUrgentBoard() -> bool { return {}; }
MISSING auto VazizoNewsfeed::isShowingNewsfeed() const -> bool { return {}; }
MISSING auto VazizoRewardedLinks::Instance() -> VazizoRewardedLinks* { return {}; }
MISSING auto VazizoRewardedLinks::OnServerCallback(const vazizo::user_info_update& update) -> void {}
MISSING auto VazizoRewardedLinks::OnSessionStateReceived() -> void {}
MISSING auto VazizoSocialPlatformManager::Initialize() -> void {}
MISSING auto VazizoSocialPlatformManager::Instance() -> VazizoSocialPlatformManager* { return {}; }
MISSING auto VazizoSocialPlatformManager::IsLoggedIn() const -> bool { return {}; }
MISSING auto VazizoSocialPlatformManager::PreloaderLogin() -> void {}
MISSING auto VazizoSocialPlatformManager::ProgressAchievement(const std::string& id, float percent, Done callback) -> void {}
MISSING auto VazizoSocialPlatformManager::ShowAchievementsUI() -> void {}
MISSING auto VazizoSocialPlatformManager::UnlockAchievement(const std::string& id, Done callback) -> void {}
MISSING auto ZororuVuruRu::Instance() -> ZororuVuruRu* { return {}; }
MISSING auto ZororuVuruRu::OnConnectedToServer() -> void {}
MISSING auto ZororuVuruRu::OnMatchFinished(bool matchWasWonWithoutOpponentDisconnection) -> void {}
MISSING auto ZororuVuruRu::OnNewMatchStarted() -> void {}
MISSING auto ZororuVuruRu::OnPopupAppeared() -> void {}
MISSING auto ZororuVuruRu::OnPopupAppears() -> void {}
MISSING auto ZororuVuruRu::OnPopupDisappeared() -> void {}
MISSING auto ZororuVuruRu::OnPopupDisappears() -> void {}
MISSING auto ZororuVuruRu::RateItWouldBeShow() const -> bool { return {}; }
MISSING auto ZororuVuruRu::ShowPopupOnConditions() -> void {}
