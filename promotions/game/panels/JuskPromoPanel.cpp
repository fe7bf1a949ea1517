#include "promotions/game/panels/JuskPromoPanel.h"

#include "app/Translate.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/Show.h"

DESCRIBE(JuskPromoPanel, JuskPromoPanelInterface) {
    FIELDS(tfTimerLabel, tfTimer, languageContents, fxParticles, additiveTextsToLocalize, Prices);
    METHODS(OnCloseClick, OnBtnClick);
}

void JuskPromoPanel::OnShow() {
    if (Owner().ChildCount() == 0) return;
    promo::KeepParticlesWith(fxParticles, &Owner());
    SetupPriceStrings();
    promo::ShowLanguageVariant(languageContents);
    SetupTimer();
    promo::TranslateAll(additiveTextsToLocalize);
    Appear(*NoEnterAnim);
}

void JuskPromoPanel::OnHide() {
    *NoEnterAnim = false;
    Remove();
}

void JuskPromoPanel::SetupPriceStrings() {
    for (const PriceStruct& row : Prices)
        row.Fill(VazizoPromotions::Instance()->GetTransactionProductIdForPromo(offerId_));
}

void JuskPromoPanel::SetupTimer() {
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    const bool visible = promotions && promotions->GetBadgeHasVisibleTimerForPromo(promoSystemId_, offerId_);
    ShowText(tfTimerLabel, Translate("promo_timeleft"));
    ShowText(tfTimer, {});
    Show(tfTimerLabel, visible);
    Show(tfTimer, visible);
    countdown_.Start(visible, visible ? promotions->GetBadgeRemainingTimeForPromo(offerId_) : 0);
}

void JuskPromoPanel::OnFrame() {
    if (!countdown_.Refresh(tfTimer)) return;
    ShowText(tfTimerLabel, {});
    ShowText(tfTimer, {});
}

void JuskPromoPanel::OnApplicationPause(bool paused) {
    if (!paused) SetupTimer();
}

void JuskPromoPanel::OnCloseClick() {
    if (!Press()) return;
    exitBtnCallback_ ? exitBtnCallback_(offerId_) : ClosePanel();
}

void JuskPromoPanel::OnBtnClick(int btnIdx) {
    if (promo::MayPressOffer() && actionBtnCallback_) actionBtnCallback_(offerId_, btnIdx);
}
