#pragma once

// How often the player is asked to agree to the privacy policy.
struct PrivacyPolicyParameters {
    bool isEnabled = true;
    bool variationJustPolicyIsEnabled = false;
    bool variationPolicyWithAdConsentIsEnabled = true;
    int repetitionsMaxTimes = 5;
    int repetitionsSessionsInterval = 2;
};

struct AdConsentParameters {
    bool denialTakesToVideo = false;
    int repetitionsRequestsInterval = 1;
};
