#pragma once
// Asks whether the consent to targeted ads is really to be taken back. The consent manager dismisses it.

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UITargetAdsPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfDescr2;
    engine::Ref<engine::SceneObject> privacyAndPolicy;  // the link to the policy

    void OnShow(bool askingForRevoke);
    void DismissPanel() { Close(); }
    void OnEndRemoveCallback();

    void Signal_OnBtOkRelease();
    void Signal_OnBtNegativeRelease();
    void Signal_OnPrivacyPolicyRelease();
    void OnBackButtonAction() override { Signal_OnBtOkRelease(); }

private:
    static void RefreshTargetedAdsSelectionInOptionsPopup();
    void OnLeft() override { OnEndRemoveCallback(); }

    bool askingForRevoke_ = true;
};
