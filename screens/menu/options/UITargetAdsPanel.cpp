#include "screens/menu/options/UITargetAdsPanel.h"

#include <string>
#include <string_view>

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "screens/menu/options/UIOptionsPopup.h"
#include "services/platform/ZazudoVURO.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UITargetAdsPanel, UIWindow) {
    FIELDS(tfDescr2, privacyAndPolicy);
    METHODS(OnShow, DismissPanel, OnEndRemoveCallback, Signal_OnBtOkRelease, Signal_OnBtNegativeRelease,
            Signal_OnPrivacyPolicyRelease);
}

void UITargetAdsPanel::OnShow(bool askingForRevoke) {
    constexpr std::string_view kLinkMark = "$$$";
    askingForRevoke_ = askingForRevoke;
    std::string text = Translate("privacy_use_of_data_ads");
    const bool hasLink = text.ends_with(kLinkMark);
    if (hasLink) text.resize(text.size() - kLinkMark.size());
    tfDescr2->SetText(text);
    Show(privacyAndPolicy, hasLink);
    UISound::Panel();
    Enter();
}

void UITargetAdsPanel::Signal_OnBtOkRelease() {
    if (Press(Gate::None)) ZazudoVURO::Instance()->OnTargetedAdsConsentChoice(askingForRevoke_, true);
}

void UITargetAdsPanel::Signal_OnBtNegativeRelease() {
    if (!Press(Gate::None, "baloon_want_to_play")) return;
    ZazudoVURO::Instance()->OnTargetedAdsConsentChoice(askingForRevoke_, false);
    RefreshTargetedAdsSelectionInOptionsPopup();
}

void UITargetAdsPanel::RefreshTargetedAdsSelectionInOptionsPopup() {
    const UIPopup* popup = UIManager::Get()->GetPopup("OptionsPopup");
    if (auto* options = popup ? popup->Get<UIOptionsPopup>() : nullptr) options->UpdateTargetAds();
}

void UITargetAdsPanel::Signal_OnPrivacyPolicyRelease() {
    if (Press(Gate::None)) ZazudoVURO::Instance()->OpenLinkToPrivacyPolicy();
}

void UITargetAdsPanel::OnEndRemoveCallback() {
    UIRoot::Instance()->RemoveTargetAdsPanel();
}
