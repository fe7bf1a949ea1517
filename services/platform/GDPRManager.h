#pragma once
// The player's consent to the privacy policy and to targeted ads. The answers are saved in the settings, for each user;
// a subclass shows the questions.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "services/platform/ConsentParameters.h"

class GDPRManager : public engine::Component {
public:
    PrivacyPolicyParameters privacyPolicyParameters;
    AdConsentParameters adConsentParameters;
    bool isWaitingForResponse = false;  // until the notice is closed or found not due; the game's start waits for it

    void SetConfigurationParameters(const PrivacyPolicyParameters& policyParameters,
                                    const AdConsentParameters& consentParameters) {
        privacyPolicyParameters = policyParameters;
        adConsentParameters = consentParameters;
    }
    // Called at the start of each session. A notice without an answer is shown again every few sessions, a few times.
    void Initialize(const std::string& userId, const std::string& countryCode, const std::string& token);
    bool TargetedAdsConsentIsGiven() const;
    bool ShouldUseVariationPolicyWithAdConsent() const;
    void HandleVideoRequest(std::function<void()> action);  // may ask for consent first; a denial can prevent the call

    // The player's answers
    void OnPrivacyPolicyOk();
    void OnPrivacyPolicyWithAdConsentResponse(bool given);
    void OnTargetedAdsConsentChoice(bool isRevokingConsent, bool adConsentIsGiven);
    void OnOptionsTargetedAdsAllowed();
    void OnOptionsTargetedAdsRevoked();
    void OpenLinkToPrivacyPolicy();

protected:
    virtual bool HasParameters() const = 0;  // the configuration has been read
    virtual void ShowPrivacyPopup() = 0;
    virtual bool IsShowingPrivacyPopup() const = 0;
    virtual void DismissPrivacyPopup() = 0;
    virtual void ShowTargetedAdsPopup(bool isRevokingConsent) = 0;
    virtual void DismissTargetedAdsPopup() = 0;
    virtual void ShowAdCannotBeTriggered() = 0;

private:
    int Stored(const char* name) const;
    void Store(const char* name, int value) const;
    void Report(const char* action) const;
    bool CountSessionForNotice() const;  // true: it is due in this session
    engine::Routine AskForPolicy();
    void AnswerVideoRequest();

    std::string userId_, countryCode_;
    int requestsWithoutConsent_ = 0;  // in this run
    std::function<void()> waitingVideo_;
};
