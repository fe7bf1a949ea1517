#pragma once
// The privacy notice, alone or with the question about ads. The consent manager keeps the answer.

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIPrivacyPolicyPanel : public UIWindow {
public:
    enum PrivacyPolicyType { JustPrivacyPolicy, AdConsentWithRewards, AdConsentJustInterstitials, TargetedAds };

    // Set by the scene
    engine::Ref<engine::SceneObject> AdConsentRoot, JustPrivacyPolicyRoot;
    engine::Ref<engine::Text> tfTitle, tfDescr, tfDescr2, tfBtnKeep, tfBtnNegative;

    void OnShow(int type);
    void DismissPanel() { Close(); }
    void OnEndRemoveCallback();

    void Signal_OnOkAndGoToGameRelease();
    void Signal_OnBtOkRelease() { Answer(true); }
    void Signal_OnBtNegativeRelease() { Answer(false); }
    void Signal_OnPrivacyPolicyRelease();
    void OnBackButtonAction() override;

private:
    void Answer(bool given);
    void OnLeft() override;

    PrivacyPolicyType privacyPolicyType_ = JustPrivacyPolicy;
};
