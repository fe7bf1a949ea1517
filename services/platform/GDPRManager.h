#pragma once
// What the player has agreed to: the privacy policy, and ads that know him.
#include "engine/scene/Component.h"
#include "services/platform/ConsentParameters.h"

class GDPRManager : public engine::Component {
public:
    void SetConfigurationParameters(const PrivacyPolicyParameters& policyParameters,
                                    const AdConsentParameters& consentParameters) {
        privacyPolicyParameters = policyParameters;
        adConsentParameters = consentParameters;
    }

    PrivacyPolicyParameters privacyPolicyParameters;
    AdConsentParameters adConsentParameters;
};

// The game's own.
class ZazudoVURO : public GDPRManager {
public:
    static ZazudoVURO* Instance();
    void OnCreate() override;
};
