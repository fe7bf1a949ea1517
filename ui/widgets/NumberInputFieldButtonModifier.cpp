#include "ui/widgets/NumberInputFieldButtonModifier.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/InputField.h"

DESCRIBE(NumberInputFieldButtonModifier) {
    FIELDS(refInputField, maxValue, minValue);
    METHODS(Signal_OnIncrementNumber, Signal_OnDecrementNumber);
}

void NumberInputFieldButtonModifier::Change(int64_t by) {
    int32_t number;
    if (!refInputField || !engine::Parse(refInputField->GetText(), number)) return;
    int64_t changed = number + by;
    if (by > 0 ? changed <= maxValue : changed >= minValue) refInputField->SetText(engine::Str(changed));
}
