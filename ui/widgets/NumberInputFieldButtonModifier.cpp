#include "ui/widgets/NumberInputFieldButtonModifier.h"

#include "engine/scene/Type.h"
#include "engine/ui/InputField.h"

static const auto type =
    engine::Describe<NumberInputFieldButtonModifier>("NumberInputFieldButtonModifier")
        .Field("refInputField", &NumberInputFieldButtonModifier::refInputField)
        .Field("maxValue", &NumberInputFieldButtonModifier::maxValue)
        .Field("minValue", &NumberInputFieldButtonModifier::minValue)
        .Method("Signal_OnIncrementNumber", &NumberInputFieldButtonModifier::Signal_OnIncrementNumber)
        .Method("Signal_OnDecrementNumber", &NumberInputFieldButtonModifier::Signal_OnDecrementNumber);

void NumberInputFieldButtonModifier::Change(int64_t by) {
    int32_t number;
    if (!refInputField || !engine::Parse(refInputField->GetText(), number)) return;
    int64_t changed = number + by;
    if (by > 0 ? changed <= maxValue : changed >= minValue) refInputField->SetText(engine::Str(changed));
}
