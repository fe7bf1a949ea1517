#include "economy/wheel/UIWheelInfoPrizeItem.h"

#include "core/text/StringUtils.h"
#include "economy/wheel/SpinPrize.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

DESCRIBE(UIWheelInfoPrizeItem) {
    FIELDS(icon, tfLabel);
}

void UIWheelInfoPrizeItem::Setup(const SpinAndWinData::SpinPrize& prize) {
    icon->SetSprite(prize.Icon());
    tfLabel->SetText("x" + Vosk::Core::StringUtils::FormatGroupSeparator(prize.amount));
}
