// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "services/platform/FacebookManager.h"
#include "services/platform/GDPRManager.h"

MISSING auto FacebookManager::CheckPermission(Text permission) const -> bool { return {}; }
MISSING auto FacebookManager::IsInitialized() const -> bool { return {}; }
MISSING auto FacebookManager::IsLoggedIn() const -> bool { return {}; }
MISSING auto FacebookManager::LogOut() -> void {}
MISSING auto FacebookManager::RefreshPermissionsDeclined() -> void {}
MISSING auto FacebookManager::SendGiftFriends(Text title, Text text, Text objectId, const Ids& ids, Sent callback) -> void {}
MISSING auto FacebookManager::SendRequestGiftFriends(Text title, Text text, Text objectId, const Ids& ids, Sent callback) -> void {}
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
