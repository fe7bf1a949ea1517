#include "ui/widgets/UIStepBar.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<UIStepBar>("UIStepBar")
                             .Field("stepOn", &UIStepBar::stepOn)
                             .Field("stepOff", &UIStepBar::stepOff)
                             .Method("SetValue", &UIStepBar::SetValue);

void UIStepBar::SetValue(int value) {
    for (int i = 0; i < static_cast<int>(stepOn.size()); ++i) stepOn[i]->SetActive(i < value);
    for (int i = 0; i < static_cast<int>(stepOff.size()); ++i) stepOff[i]->SetActive(i >= value);
}
