#include "economy/rewards/UIPickerCounter.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "ui/text/LocalizedRtlText.h"

DESCRIBE(UIPickerCounter) {
    FIELDS(headerTf, counterText, colorLabel, colorInfo, sizeInfo);
    METHODS(SetUp, PlusOne, MinusOne, SetCurrentAmount);
}

void UIPickerCounter::SetUp(const std::string& headerString, int maxVal) {
    maxAmount_ = maxVal;
    headerTf->SetText(Translate(headerString, maxVal) + ":");
    SetCurrentAmount(0);
}

void UIPickerCounter::SetCurrentAmount(int amount) {
    currentAmount_ = amount;
    const auto colored = [&](const std::string& color, int number) {
        return engine::Str("<size=", sizeInfo, "><color=", color, ">", number, "</color></size>");
    };
    counterText->SetText(colored(colorInfo, currentAmount_) + "/" + colored(colorLabel, maxAmount_));
}
