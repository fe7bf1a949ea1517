#include "services/platform/GDPRManager.h"

#include <algorithm>
#include <utility>

#include "analytics/ParametersBuilder.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Routine.h"
#include "engine/storage/Settings.h"

static constexpr const char* kPolicySeen = "policy_seen";
static constexpr const char* kNoticesShown = "notices_shown";
static constexpr const char* kSessionsUntilNotice = "sessions_until_notice";
static constexpr const char* kTargetedAds = "targeted_ads";

int GDPRManager::Stored(const char* name) const {
    return engine::Settings::Shared().GetInt(userId_ + "_gdpr_" + name);
}

void GDPRManager::Store(const char* name, int value) const {
    engine::Settings::Shared().SetInt(userId_ + "_gdpr_" + name, value);
    engine::Settings::Shared().Save();
}

void GDPRManager::Report(const char* action) const {
    ParametersBuilder({{"action", action}, {"targeted_ads", TargetedAdsConsentIsGiven()}, {"country", countryCode_}})
        .Post("consent");
}

bool GDPRManager::TargetedAdsConsentIsGiven() const {
    return Stored(kTargetedAds) == 1;
}

// ---- The privacy notice

// The token is for a consent service. There is none here: the answers stay on the device.
void GDPRManager::Initialize(const std::string& userId, const std::string& countryCode, const std::string& /*token*/) {
    userId_ = userId;
    countryCode_ = countryCode;
    if (!isWaitingForResponse) StartRoutine(AskForPolicy());
}

bool GDPRManager::ShouldUseVariationPolicyWithAdConsent() const {
    return privacyPolicyParameters.variationPolicyWithAdConsentIsEnabled;
}

bool GDPRManager::CountSessionForNotice() const {
    const PrivacyPolicyParameters& policy = privacyPolicyParameters;
    const bool hasForm = policy.variationJustPolicyIsEnabled || policy.variationPolicyWithAdConsentIsEnabled;
    if (!policy.isEnabled || !hasForm || Stored(kPolicySeen) || Stored(kNoticesShown) >= policy.repetitionsMaxTimes)
        return false;
    const int left = Stored(kSessionsUntilNotice);
    Store(kSessionsUntilNotice, (left > 0 ? left : policy.repetitionsSessionsInterval) - 1);
    return left <= 0;
}

// The wait ends when the panel closes, with or without an answer.
engine::Routine GDPRManager::AskForPolicy() {
    isWaitingForResponse = true;
    while (!HasParameters()) co_await engine::NextFrame();
    if (CountSessionForNotice()) {
        Store(kNoticesShown, Stored(kNoticesShown) + 1);
        ShowPrivacyPopup();
        while (IsShowingPrivacyPopup()) co_await engine::NextFrame();
    }
    isWaitingForResponse = false;
}

void GDPRManager::OnPrivacyPolicyOk() {
    Store(kPolicySeen, 1);
    DismissPrivacyPopup();
    Report("policy_seen");
}

void GDPRManager::OnPrivacyPolicyWithAdConsentResponse(bool given) {
    Store(kTargetedAds, given);
    OnPrivacyPolicyOk();
}

void GDPRManager::OpenLinkToPrivacyPolicy() {
    PluginsUtils::ShowPrivacyPolicy();
    Report("policy_link");
}

// ---- Targeted ads

void GDPRManager::HandleVideoRequest(std::function<void()> action) {
    waitingVideo_ = std::move(action);
    const int interval = std::max(adConsentParameters.repetitionsRequestsInterval, 1);
    if (!TargetedAdsConsentIsGiven() && requestsWithoutConsent_++ % interval == 0)
        ShowTargetedAdsPopup(false);
    else
        AnswerVideoRequest();
}

void GDPRManager::AnswerVideoRequest() {
    const std::function<void()> video = std::exchange(waitingVideo_, {});
    if (!TargetedAdsConsentIsGiven() && !adConsentParameters.denialTakesToVideo)
        ShowAdCannotBeTriggered();
    else if (video)
        video();
}

void GDPRManager::OnTargetedAdsConsentChoice(bool isRevokingConsent, bool adConsentIsGiven) {
    Store(kTargetedAds, adConsentIsGiven);
    DismissTargetedAdsPopup();
    Report(isRevokingConsent ? "revoke_answered" : "video_answered");
    if (!isRevokingConsent) AnswerVideoRequest();
}

void GDPRManager::OnOptionsTargetedAdsAllowed() {
    Store(kTargetedAds, 1);
    Report("options_allowed");
}

void GDPRManager::OnOptionsTargetedAdsRevoked() {
    ShowTargetedAdsPopup(true);
    Report("options_revoke_asked");
}
