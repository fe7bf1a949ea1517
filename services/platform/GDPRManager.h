#pragma once
// What the player has agreed to: the privacy policy, and ads that know him.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "services/platform/ConsentParameters.h"

class GDPRManager : public engine::Component {
public:
    PrivacyPolicyParameters privacyPolicyParameters;
    AdConsentParameters adConsentParameters;
    bool isWaitingForResponse = false;  // while the notice shows

    void SetConfigurationParameters(const PrivacyPolicyParameters& policyParameters,
                                    const AdConsentParameters& consentParameters) {
        privacyPolicyParameters = policyParameters;
        adConsentParameters = consentParameters;
    }
    void Initialize(const std::string& userId, const std::string& countryCode, const std::string& token);

    bool TargetedAdsConsentIsGiven() const;
    bool ShouldUseVariationPolicyWithAdConsent() const;
    void HandleVideoRequest(std::function<void()> action);  // runs it, if and when the player's consent allows

    // The player's answers
    void OnPrivacyPolicyOk();
    void OnPrivacyPolicyWithAdConsentResponse(bool given);
    void OnTargetedAdsConsentChoice(bool isRevokingConsent, bool adConsentIsGiven);
    void OnOptionsTargetedAdsAllowed();
    void OnOptionsTargetedAdsRevoked();
    void OpenLinkToPrivacyPolicy();
};

// The game's own.
class ZazudoVURO : public GDPRManager {
public:
    static ZazudoVURO* Instance();

    void OnCreate() override;
};
