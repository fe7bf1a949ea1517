#include "match/shooting/InputUtils.h"

#include "engine/device/DeviceProfile.h"
#include "engine/scene/PerRun.h"

static engine::PerRun<float> base{4.0f};

float InputUtils::dpi() {
    return engine::DeviceProfile::Current().Dpi();
}

float InputUtils::screenInches() {
    return engine::DeviceProfile::Current().screenInches;
}

float InputUtils::baseScreenInches() {
    return *base;
}

void InputUtils::SetBaseScreenInches(float inches) {
    *base = inches;
}

float InputUtils::screenToUnits() {
    return baseScreenInches() / screenInches() / dpi();
}
