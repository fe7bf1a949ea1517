#pragma once
// One of the pictures that UIFloatingImageController lets fly.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class UIFloatingImageController;

class UIFloatingImage : public engine::Component {
public:
    enum class EasingType { LINEAR, EaseInOutCirc };

    engine::Ref<UIFloatingImageController> uiFloatingImageController;

    void StartFloating(double time, float duration);  // seconds of game time
    bool UpdateFloating();                            // true when it has arrived

private:
    double startTime_ = 0;
    float floatingDuration_ = 1;
    float sinCoeff_ = 0;  // how far its path curves, and to which side
    engine::Vector3 startPos_, startRotation_, endRotation_, noiseVector_;
    float noiseDurationCoeff_ = 0;
    EasingType interpType_ = EasingType::LINEAR;
};

template <>
struct engine::EnumNames<UIFloatingImage::EasingType> {
    using T = UIFloatingImage::EasingType;
    static constexpr EnumName<T> names[] = {{"LINEAR", T::LINEAR}, {"EaseInOutCirc", T::EaseInOutCirc}};
};
