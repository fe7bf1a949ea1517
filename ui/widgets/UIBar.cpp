#include "ui/widgets/UIBar.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(UIBar) {
    FIELDS(Bar, UpdateType, BarType, UpdateSpeed);
    type.Method("SetValue", static_cast<void (UIBar::*)(float, float)>(&Self::SetValue));
    METHODS(GetValuePercent);
}

void UIBar::Init(float fValue, float fMax) {
    initialized_ = true;
    max_ = fMax;
    SetValue(fValue);
    Show(fraction_);
}

void UIBar::SetValue(float fValue, float fMax) {
    if (!initialized_) return Init(fValue, fMax);
    max_ = fMax;
    SetValue(fValue);
}

void UIBar::SetValue(float value) {
    value_ = max_ > 0 ? engine::Clamp(value, 0.0f, max_) : value;
    if (max_ > 0) fraction_ = value_ / max_;
}

int UIBar::GetValuePercent() const {
    return max_ > 0 ? engine::ToInt(value_ * 100 / max_) : 0;
}

void UIBar::OnStart() {
    if (!initialized_) Show(0);
}

void UIBar::OnFrame() {
    if (shown_ == fraction_) return;
    float step = UpdateSpeed * engine::Time::Delta();
    if (UpdateType == UpdateTypes::DEFAULT)
        Show(fraction_);
    else if (UpdateType == UpdateTypes::SMOOTH)
        Show(engine::MoveTowards(shown_, fraction_, step));
    else
        Show(engine::Lerp(shown_, fraction_, step));
}

void UIBar::Show(float fraction) {
    shown_ = fraction;
    if (!Bar) return;
    engine::Vector3 scale = Bar->LocalScale();
    (BarType == BarTypes::HORIZONTAL ? scale.x : scale.y) = fraction;
    Bar->SetLocalScale(scale);
}
