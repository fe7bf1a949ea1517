#include "engine/ui/controls/Scrollbar.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Scrollbar, SlideControl) {
    PROPERTIES(Size, Value);
}

void Scrollbar::SetValue(float value) {
    value = Clamp01(value);
    if (value == value_) return;
    value_ = value;
    Show();
    onValueChanged.Invoke(value);
}

void Scrollbar::SetSize(float size) {
    size = Clamp(size, kLeastSize, 1.0f);
    if (size == size_) return;
    size_ = size;
    Show();
}

void Scrollbar::Show() {
    float from = value_ * (1 - size_);
    const bool moves = size_ < 1;
    if (auto* track = Owner().Get<Graphic>()) track->SetEnabled(moves);
    if (!handle) return;
    handle->Owner().SetActive(moves);
    Span(*handle, from, from + size_);
}

void Scrollbar::MoveTo(float share) {
    if (size_ < 1) SetValue((share - size_ / 2) / (1 - size_));
}

}  // namespace engine
