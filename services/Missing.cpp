// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "services/platform/GDPRManager.h"

MISSING auto GDPRManager::HandleVideoRequest(std::function<void()> action) -> void {}
MISSING auto GDPRManager::Initialize(const std::string& userId, const std::string& countryCode, const std::string& token) -> void {}
MISSING auto GDPRManager::OnOptionsTargetedAdsAllowed() -> void {}
MISSING auto GDPRManager::OnOptionsTargetedAdsRevoked() -> void {}
MISSING auto GDPRManager::OnPrivacyPolicyOk() -> void {}
MISSING auto GDPRManager::OnPrivacyPolicyWithAdConsentResponse(bool given) -> void {}
MISSING auto GDPRManager::OnTargetedAdsConsentChoice(bool isRevokingConsent, bool adConsentIsGiven) -> void {}
MISSING auto GDPRManager::OpenLinkToPrivacyPolicy() -> void {}
MISSING auto GDPRManager::TargetedAdsConsentIsGiven() const -> bool { return {}; }
