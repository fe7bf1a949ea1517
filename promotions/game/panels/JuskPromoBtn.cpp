#include "promotions/game/panels/JuskPromoBtn.h"

#include "app/Translate.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(JuskPromoBtn) {
    FIELDS(tfLabel, tfTimerLabel, tfTimer, languageContents, fxParticles, additiveTextsToLocalize);
    METHODS(OnClick);
}

void JuskPromoBtn::OnCreate() {
    if (tfLabel) labelPos_ = tfLabel->OwnRect().AnchoredPosition();
}

void JuskPromoBtn::SetTransformForSiblingIndex(engine::SceneObject* window) {
    window_ = window;
}

bool JuskPromoBtn::IsActive() const {
    return Owner().IsActive();
}

void JuskPromoBtn::OnUnloadBundle() {
    Owner().DestroyNow();
}

void JuskPromoBtn::Setup() {
    promo::KeepParticlesWith(fxParticles, window_);
    promo::ShowLanguageVariant(languageContents);
    ShowText(tfTimerLabel, Translate("promo_timeleft"));
    SetupTimer();
    promo::TranslateAll(additiveTextsToLocalize);
}

void JuskPromoBtn::SetupTimer() {
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    const bool visible = promotions && promotions->GetBadgeHasVisibleTimerForPromo(promoSystemId_, offerId_);
    Show(tfTimer, visible);
    Show(tfTimerLabel, visible);
    countdown_.Start(visible, visible ? promotions->GetBadgeRemainingTimeForPromo(promoSystemId_, offerId_) : 0);
    SetLabelLayout();
}

void JuskPromoBtn::SetLabelLayout() {
    constexpr float kDropWithoutCountdown = 10;
    if (!tfLabel) return;
    tfLabel->OwnRect().SetAnchoredPosition(
        {labelPos_.x, labelPos_.y - (countdown_.IsVisible() ? 0 : kDropWithoutCountdown)});
}

void JuskPromoBtn::OnFrame() {
    if (!countdown_.Refresh(tfTimer)) return;
    Show(tfTimer, false);
    ShowText(tfTimerLabel, {});
    SetLabelLayout();
}

void JuskPromoBtn::OnApplicationPause(bool paused) {
    if (!paused) SetupTimer();
}

void JuskPromoBtn::OnClick() {
    if (!takesPresses_ || !promo::MayPressOffer()) return;
    if (!clickSndName_.empty()) UISound::Play(clickSndName_);
    if (clickCallback_) clickCallback_(offerId_);
}
