#pragma once
// Asks for the player's consent through the game's own panels.
#include "services/platform/GDPRManager.h"

class ZazudoVURO : public GDPRManager {
public:
    static ZazudoVURO* Instance();  // or nullptr

    void OnCreate() override;

private:
    bool HasParameters() const override;
    void ShowPrivacyPopup() override;
    bool IsShowingPrivacyPopup() const override;
    void DismissPrivacyPopup() override;
    void ShowTargetedAdsPopup(bool isRevokingConsent) override;
    void DismissTargetedAdsPopup() override;
    void ShowAdCannotBeTriggered() override;
};
