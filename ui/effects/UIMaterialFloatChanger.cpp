#include "ui/effects/UIMaterialFloatChanger.h"

#include "engine/draw/Material.h"
#include "engine/scene/Type.h"
#include "engine/ui/Graphic.h"

DESCRIBE(UIMaterialFloatChanger) {
    FIELDS(images, parameterId, parameterValue);
    METHODS(SetValue);
}

void UIMaterialFloatChanger::SetValue(float value) {
    parameterValue = lastParamenterValue_ = value;
    for (const auto& image : images)
        if (image) image->OwnMaterial()->Set(parameterId, value);
}

void UIMaterialFloatChanger::OnFrame() {
    if (parameterValue != lastParamenterValue_) SetValue(parameterValue);
}
