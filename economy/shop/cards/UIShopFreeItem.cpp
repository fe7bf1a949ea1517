#include "economy/shop/cards/UIShopFreeItem.h"

#include "core/math/VoskEasing.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIShopFreeItem, UIShopPurchaseItem) {
    FIELDS(tfName, tfValue, tfBtLabel, tfComebackIn, tfTimer, collectedText, soldOutPanel, waitingGO, buttonGo,
           waitingCanvasGroup, anim, soldOutPanelAnim, exitAnimClip, collectFxParticleSystem, starParticle,
           enabledColor, disabledColor);
}

void UIShopFreeItem::AnimateEntrance(float delay) {
    if (Owner().IsActive()) StartRoutine(shop::PlayEntrance(anim, delay));
}

void UIShopFreeItem::GetReadyForAnimation() {
    shop::HideForEntrance(anim);
}

void UIShopFreeItem::AssertNoAnimation() {
    shop::SkipEntrance(anim);
}

void UIShopFreeItem::ShowCollected(bool collected) const {
    Show(collectedText, collected);
    Show(buttonGo, !collected);
}

void UIShopFreeItem::ShowSoldOut() const {
    Show(soldOutPanel, true);
    ShowStars(false);
    ShowCollected(true);
}

void UIShopFreeItem::ShowStars(bool shown) const {
    if (!starParticle) return;
    Show(starParticle, shown);
    if (!shown) {
        starParticle->Stop();
        starParticle->Clear();
    } else if (!starParticle->IsPlaying()) {
        starParticle->Play();
    }
}

void UIShopFreeItem::PlayCollectEffect() const {
    UISound::Play("menu_button_collect");
    ShowAnew(&collectFxParticleSystem->Owner());
}

Routine UIShopFreeItem::Uncover() {
    soldOutPanelAnim->Play(exitAnimClip);
    ShowCollected(false);
    co_await Seconds(soldOutPanelAnim->Find(exitAnimClip)->Length());
    ShowStars(true);
    Show(soldOutPanel, false);
}

Routine UIShopFreeItem::FadeWaiting(float from, float to, float seconds) {
    for (float time = 0; time <= seconds; time += Time::Delta()) {
        waitingCanvasGroup->SetAlpha(Vosk::Math::VoskEasing::EaseInQuad(time, from, to - from, seconds));
        co_await NextFrame();
    }
    waitingCanvasGroup->SetAlpha(to);
}
