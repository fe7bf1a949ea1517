#include "ui/widgets/UIStepBar.h"

#include "engine/scene/Type.h"

DESCRIBE(UIStepBar) {
    FIELDS(stepOn, stepOff);
    METHODS(SetValue);
}

void UIStepBar::SetValue(int value) {
    for (int i = 0; i < static_cast<int>(stepOn.size()); ++i) stepOn[i]->SetActive(i < value);
    for (int i = 0; i < static_cast<int>(stepOff.size()); ++i) stepOff[i]->SetActive(i >= value);
}
