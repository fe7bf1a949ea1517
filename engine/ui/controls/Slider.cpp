#include "engine/ui/controls/Slider.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Slider, SlideControl) {
    FIELDS(fill, wholeNumbers);
    PROPERTIES(Least, Most, Value);
}

void Slider::SetLeast(float least) {
    least_ = least;
    SetValue(value_);
}

void Slider::SetMost(float most) {
    most_ = most;
    SetValue(value_);
}

void Slider::SetValue(float value) {
    value = Clamp(wholeNumbers ? Round(value) : value, least_, std::max(least_, most_));
    bool changed = value != value_;
    value_ = value;
    Show();
    if (changed) onValueChanged.Invoke(value);
}

void Slider::Show() {
    if (fill) Span(*fill, 0, NormalizedValue());
    if (handle) Span(*handle, NormalizedValue(), NormalizedValue());
}

}  // namespace engine
