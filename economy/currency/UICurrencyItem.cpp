#include "economy/currency/UICurrencyItem.h"

#include "app/GameUtils.h"
#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

using namespace engine;

DESCRIBE(UICurrencyItem) {
    FIELDS(icon, glow, spark, quantity, shine, glowColorSoft, glowColorHard, finishedAnimTextColor);
    FIELDS(hardCurrency, softCurrency);
    METHODS(TogglePrizeRecivingAnim);
}

void UICurrencyItem::Setup(PlayerData::CurrencyPrize prize) {
    currency_ = prize;
    currentQuantity_ = prize.quantity;
    timePassed_ = 0;
    anim_ = icon->Get<ClipPlayer>();
    icon->SetSprite(prize.isHardCurrency ? hardCurrency : softCurrency);
    for (UIImage* light : {glow, spark}) light->SetColor(prize.isHardCurrency ? glowColorHard : glowColorSoft);
    quantity->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(currentQuantity_));
}

void UICurrencyItem::TogglePrizeRecivingAnim(bool value) {
    anim_->Stop();
    anim_->Sample({}, 0);
    if (value) {
        anim_->Play();
        return;
    }
    ShowReceived();
    glow->Owner().SetActive(false);
    shine->SetActive(false);
}

void UICurrencyItem::OnFrame() {
    if (!anim_ || !anim_->IsPlaying() || currentQuantity_ <= 0) return;
    if (currency_.isHardCurrency) {
        timePassed_ += Time::Delta();
        if (timePassed_ < (currency_.quantity > 5 ? 0.05f : 0.15f)) return;
        timePassed_ = 0;
        --currentQuantity_;
    } else {
        currentQuantity_ = ToInt(static_cast<float>(currentQuantity_) * (1 - Clamp01(3 * Time::Delta())));
    }

    if (currentQuantity_ > 0)
        quantity->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(currentQuantity_));
    else
        ShowReceived();
}

void UICurrencyItem::ShowReceived() {
    quantity->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(currency_.quantity));
    quantity->SetColor(finishedAnimTextColor);
    quantity->SetOutlineWidth(0);
}
