#include "screens/menu/options/UIPrivacyPolicyPanel.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "services/platform/ZazudoVURO.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UIScreen.h"
#include "ui/UISound.h"

DESCRIBE(UIPrivacyPolicyPanel, UIWindow) {
    FIELDS(AdConsentRoot, JustPrivacyPolicyRoot, tfTitle, tfDescr, tfDescr2, tfBtnKeep, tfBtnNegative);
    METHODS(OnShow, DismissPanel, OnEndRemoveCallback, Signal_OnOkAndGoToGameRelease, Signal_OnBtOkRelease,
            Signal_OnBtNegativeRelease, Signal_OnPrivacyPolicyRelease);
}

void UIPrivacyPolicyPanel::OnShow(int type) {
    privacyPolicyType_ = static_cast<PrivacyPolicyType>(type);
    const bool isPlain = type == JustPrivacyPolicy, onlyBreaks = type == AdConsentJustInterstitials;
    Show(JustPrivacyPolicyRoot, isPlain);
    Show(AdConsentRoot, !isPlain);
    tfTitle->SetKey(isPlain ? "privacy_warning_title" : "privacy_consent_ad_title");
    tfDescr->SetText(Translate("privacy_consent_ad_descr") + "\n" + Translate("privacy_use_of_data"));
    tfDescr2->SetKey(onlyBreaks ? "privacy_consent_ad_interstitials_footer" : "privacy_consent_ad_footer");
    tfBtnKeep->SetKey(onlyBreaks ? "privacy_bt_keep" : "privacy_bt_agree");
    tfBtnNegative->SetKey(onlyBreaks ? "privacy_bt_revoke" : "privacy_bt_disagree");
    UISound::Panel();
    Enter();
}

void UIPrivacyPolicyPanel::Signal_OnOkAndGoToGameRelease() {
    if (Press(Gate::None) && Close()) ZazudoVURO::Instance()->OnPrivacyPolicyOk();
}

void UIPrivacyPolicyPanel::Answer(bool given) {
    if (!Press(Gate::None) || !Close()) return;
    if (privacyPolicyType_ == TargetedAds)
        ZazudoVURO::Instance()->OnTargetedAdsConsentChoice(false, given);
    else
        ZazudoVURO::Instance()->OnPrivacyPolicyWithAdConsentResponse(given);
}

void UIPrivacyPolicyPanel::Signal_OnPrivacyPolicyRelease() {
    if (Press(Gate::None) && Close()) ZazudoVURO::Instance()->OpenLinkToPrivacyPolicy();
}

void UIPrivacyPolicyPanel::OnBackButtonAction() {
    privacyPolicyType_ == JustPrivacyPolicy ? Signal_OnOkAndGoToGameRelease() : Signal_OnBtNegativeRelease();
}

void UIPrivacyPolicyPanel::OnLeft() {
    if (const UIScreen& freeCoins = UIRoot::Instance()->freeCashGo; freeCoins.IsActive())
        freeCoins.Object()->Get<UIFreeCashPopup>()->ProgressiveRewardFail();
    OnEndRemoveCallback();
}

void UIPrivacyPolicyPanel::OnEndRemoveCallback() {
    UIRoot::Instance()->RemovePrivacyPolicyPanel();
}
