#include "ui/widgets/UIBar.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using engine::Quaternion;
using engine::Vector3;

DESCRIBE(UIBar) {
    FIELDS(Bar, UpdateType, BarType, UpdateSpeed);
    type.Method("SetValue", static_cast<void (UIBar::*)(float, float)>(&Self::SetValue));
    METHODS(GetValuePercent);
}

// Spherical interpolation of the direction, and linear interpolation of the length.
static Vector3 Slerp(const Vector3& from, const Vector3& to, float t) {
    const Quaternion turn = Quaternion::FromTo(from, to);
    if (turn == Quaternion()) return Lerp(from, to, t);
    return engine::Slerp({}, turn, t) * from.Normalized() * engine::Lerp(from.Length(), to.Length(), t);
}

void UIBar::Init(float fValue, float fMax) {
    initialized_ = true;
    AimAt(0);  // a bar whose fMax is 0 stays empty
    SetValue(fValue, fMax);
    if (Bar) Bar->SetLocalScale(nextScale_);
}

void UIBar::SetValue(float fValue, float fMax) {
    if (!initialized_) return Init(fValue, fMax);
    max_ = fMax;
    SetValue(fValue);
}

void UIBar::SetValue(float value) {
    value_ = max_ > 0 ? engine::Clamp(value, 0.0f, max_) : value;
    if (max_ > 0) AimAt(value_ / max_);
}

void UIBar::AimAt(float fraction) {
    if (!Bar) return;
    nextScale_ = Bar->LocalScale();
    (BarType == BarTypes::HORIZONTAL ? nextScale_.x : nextScale_.y) = fraction;
}

int UIBar::GetValuePercent() const {
    return max_ > 0 ? engine::ToInt(value_ * 100 / max_) : 0;
}

void UIBar::OnStart() {
    if (initialized_ || !Bar) return;
    AimAt(0);
    Bar->SetLocalScale(nextScale_);
}

void UIBar::OnFrame() {
    const Vector3 scale = Bar ? Bar->LocalScale() : nextScale_;
    if (scale == nextScale_) return;
    const float step = UpdateSpeed * engine::Time::Delta();
    Bar->SetLocalScale(AlmostSame(scale, nextScale_)       ? nextScale_
                       : UpdateType == UpdateTypes::SMOOTH ? MoveTowards(scale, nextScale_, step)
                       : UpdateType == UpdateTypes::LERP   ? Lerp(scale, nextScale_, step)
                       : UpdateType == UpdateTypes::SLERP  ? Slerp(scale, nextScale_, step)
                                                           : nextScale_);
}
