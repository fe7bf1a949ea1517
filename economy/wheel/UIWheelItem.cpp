#include "economy/wheel/UIWheelItem.h"

#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIWheelItem) {
    FIELDS(bg, glow, icon, tfAmountBig, tfAmountSmall, zoomAnim, blink, bagGlow);
}

void UIWheelItem::Setup(const SpinAndWinData::SpinPrize& prize, int) {
    spinPrize_ = prize;
    const bool isFilled = !prize.type.empty();
    for (engine::Text* label : {tfAmountBig, tfAmountSmall})
        label->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(prize.amount));
    Show(tfAmountBig, isFilled && prize.amount < 100);
    Show(tfAmountSmall, isFilled && prize.amount >= 100);
    Show(icon, isFilled);
    icon->SetSprite(prize.type == "cash" ? UIData::Get()->hardCurrencyIcons[3] : prize.Icon());
    icon->Owner().SetLocalScale(engine::Vector3::One() * (prize.Bag() ? 1.05f : 1));
    Show(bagGlow, prize.type.starts_with("bag"));
    StopBlinkAnim();
}

void UIWheelItem::SetupBgColor(const engine::Color& color) {
    bg->SetColor(color);
}

void UIWheelItem::SetupGlowColor(const engine::Color& color) {
    glow->SetColor(color);
}

void UIWheelItem::PlayZoomAnim() {
    zoomAnim->Rewind();
    zoomAnim->Play();
}

void UIWheelItem::PlayBlinkAnim() {
    ShowAnew(blink);
}

void UIWheelItem::StopBlinkAnim() {
    Show(blink, false);
}
