#include "ui/effects/UIFloatingImage.h"

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "ui/effects/ImageColor.h"
#include "ui/effects/UIFloatingImageController.h"

using engine::LerpUnclamped;
using engine::Random;
using engine::Vector3;

DESCRIBE(UIFloatingImage) {
    type.Needs<ImageColor>();
}

static Vector3 RandomBetween(const Vector3& low, const Vector3& high) {
    Random& random = Random::Shared();
    Vector3 between;
    between.x = random.Range(low.x, high.x);
    between.y = random.Range(low.y, high.y);
    between.z = random.Range(low.z, high.z);
    return between;
}

void UIFloatingImage::StartFloating(double time, float duration) {
    const UIFloatingImageController& from = *uiFloatingImageController;
    startTime_ = time;
    floatingDuration_ = duration;
    sinCoeff_ = Random::Shared().Range(0.0f, from.sinCoeff);
    if (Random::Shared().Range(0.0f, 100.0f) > 50) sinCoeff_ = -sinCoeff_;
    startPos_ = from.startPos;
    startRotation_ = RandomBetween(from.startRotationMin, from.startRotationMax);
    endRotation_ = RandomBetween(from.endRotationMin, from.endRotationMax);
    noiseVector_ = RandomBetween(from.noiseVectorMin, from.noiseVectorMax);
    noiseDurationCoeff_ = from.noiseDurationCoeff;
    interpType_ = from.InterpType;
    UpdateFloating();
}

bool UIFloatingImage::UpdateFloating() {
    const UIFloatingImageController& from = *uiFloatingImageController;
    const float passed = TimeManager::time() - startTime_;
    if (passed >= floatingDuration_) return true;
    const float t = passed / floatingDuration_;
    const bool isLinear = interpType_ == EasingType::LINEAR;
    const float way = isLinear ? t : Vosk::Math::VoskEasing::EaseInOutCirc(passed, 0, 1, floatingDuration_);
    const float bow = 1 - std::abs(2 * t - 1);  // 0 at both ends

    const Vector3 flight = from.endPos - startPos_;
    const Vector3 side = Cross(flight.Normalized(), Vector3::Forward());
    Vector3 noise;
    if (const float peak = noiseDurationCoeff_; peak > 0)
        noise = noiseVector_ * (way <= peak ? way / peak : 1 - (way - peak) / (1 - peak));
    Owner().SetPosition(startPos_ + flight * way + side * (bow * sinCoeff_) + noise);

    auto along = [&](float start, float middle, float end) {
        return way <= 0.5f ? LerpUnclamped(start, middle, bow) : LerpUnclamped(middle, end, 1 - bow);
    };
    const float scale = along(from.startScale, from.middleScale, from.endScale);
    Owner().SetLocalScale({scale, scale, 0});
    Get<ImageColor>()->ImgColor.a = along(from.startAlpha, from.middleAlpha, from.endAlpha);
    Owner().SetAngles(LerpUnclamped(startRotation_, endRotation_, way));
    return false;
}
