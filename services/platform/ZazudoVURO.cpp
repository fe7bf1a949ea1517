#include "services/platform/ZazudoVURO.h"

#include "config/ConfigurationManager.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "screens/menu/options/UIPrivacyPolicyPanel.h"
#include "screens/menu/options/UITargetAdsPanel.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/UIRoot.h"

DESCRIBE(ZazudoVURO) {
    METHODS(TargetedAdsConsentIsGiven);
}

ZazudoVURO* ZazudoVURO::Instance() {
    return *engine::instanceOf<ZazudoVURO>;
}

void ZazudoVURO::OnCreate() {
    *engine::instanceOf<ZazudoVURO> = this;
    engine::World::Keep(Owner());
}

bool ZazudoVURO::HasParameters() const {
    return !*ConfigurationManager::IsUploadingConfig;
}

void ZazudoVURO::ShowPrivacyPopup() {
    using enum UIPrivacyPolicyPanel::PrivacyPolicyType;
    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    const auto withAds =
        videos && videos->JustInterstitialsAreEnabled() ? AdConsentJustInterstitials : AdConsentWithRewards;
    UIRoot::Instance()->ShowPrivacyPolicyPanel(ShouldUseVariationPolicyWithAdConsent() ? withAds : JustPrivacyPolicy);
}

bool ZazudoVURO::IsShowingPrivacyPopup() const {
    return UIRoot::Instance()->privacyPolicyPanel.IsActive();
}

void ZazudoVURO::DismissPrivacyPopup() {
    if (IsShowingPrivacyPopup())
        UIRoot::Instance()->privacyPolicyPanel.Object()->Get<UIPrivacyPolicyPanel>()->DismissPanel();
}

void ZazudoVURO::ShowTargetedAdsPopup(bool isRevokingConsent) {
    if (isRevokingConsent)
        UIRoot::Instance()->ShowTargetAdsPanel(true);
    else
        UIRoot::Instance()->ShowPrivacyPolicyPanel(UIPrivacyPolicyPanel::TargetedAds);
}

void ZazudoVURO::DismissTargetedAdsPopup() {
    DismissPrivacyPopup();
    if (const UIScreen& panel = UIRoot::Instance()->targetAdsPanel; panel.IsActive())
        panel.Object()->Get<UITargetAdsPanel>()->DismissPanel();
}

void ZazudoVURO::ShowAdCannotBeTriggered() {
    UIRoot::Instance()->ShowTargetAdsNegativeFeedbackPanel();
}
