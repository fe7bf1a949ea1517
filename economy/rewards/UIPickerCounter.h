#pragma once
// Shows how many products of a kind have been picked, like "2/3".
#include <string>

#include "engine/scene/Component.h"

class LocalizedRtlText;
class RtlTextEx;

class UIPickerCounter : public engine::Component {
public:
    // Set by the template
    engine::Ref<LocalizedRtlText> headerTf;
    engine::Ref<RtlTextEx> counterText;
    std::string colorLabel = "#FFFFFFFF", colorInfo = "#FFDF00FF", sizeInfo = "32";

    void SetUp(const std::string& headerString, int maxVal);
    void PlusOne() { SetCurrentAmount(std::min(currentAmount_ + 1, maxAmount_)); }
    void MinusOne() { SetCurrentAmount(std::max(currentAmount_ - 1, 0)); }
    void SetCurrentAmount(int amount);

private:
    int maxAmount_ = 0, currentAmount_ = 0;
};
