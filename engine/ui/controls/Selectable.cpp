#include "engine/ui/controls/Selectable.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UIImage.h"

namespace engine {

DESCRIBE_RECORD(ControlColors) {
    FIELDS(normal, over, pressed, disabled, fadeSeconds);
}

DESCRIBE(Selectable) {
    type.Needs<RectTransform>();
    FIELDS(interactable, target, look, colors, disabledSprite, squash);
}

const Color& ControlColors::Of(ControlState state) const {
    const Color* all[] = {&normal, &over, &pressed, &disabled};
    return *all[static_cast<int>(state)];
}

bool Selectable::IsInteractable() const {
    return interactable && CanvasGroup::AllowsUse(Owner());
}

ControlState Selectable::State() const {
    return StateWhen(IsInteractable());
}

ControlState Selectable::StateWhen(bool allowed) const {
    if (!allowed) return ControlState::Disabled;
    return !over_ ? ControlState::Normal : down_ ? ControlState::Pressed : ControlState::Over;
}

void Selectable::OnPointerEnter(PointerEvent&) {
    over_ = true;
}
void Selectable::OnPointerExit(PointerEvent&) {
    over_ = false;
}
void Selectable::OnPointerDown(PointerEvent&) {
    over_ = down_ = true;  // if it was hidden only within a frame, OnPointerEnter isn't called again
}
void Selectable::OnPointerUp(PointerEvent&) {
    down_ = false;
}
void Selectable::OnDisable() {
    over_ = down_ = shown_ = false;
    scale_ = 1;
    scaleSpeed_ = 0;
}

void Selectable::ShowState(bool allowed) {
    float seconds = shown_ ? Time::UnscaledDelta() : 1000;  // at once when it comes into view
    shown_ = true;
    ControlState state = StateWhen(allowed && interactable);
    Spring(state == ControlState::Pressed ? squash : 1, seconds);
    bool changed = std::exchange(shownState_, state) != state || seconds > 100;
    Graphic* shown = target ? target.Get() : Get<Graphic>();
    if (!shown || look == ControlLook::None) return;
    auto* image = disabledSprite ? dynamic_cast<UIImage*>(shown) : nullptr;
    const bool showsDisabled = image && state == ControlState::Disabled;
    if (changed && image) image->SetOverrideSprite(showsDisabled ? disabledSprite : nullptr);
    Color aim = showsDisabled ? Color::White() : colors.Of(state);
    if (changed) fadeFrom_ = shown->tint, faded_ = 0;
    faded_ += seconds / std::max(colors.fadeSeconds, 1e-5f);
    shown->tint = faded_ < 1 ? Lerp(fadeFrom_, aim, faded_) : aim;
}

// Moves the scale like a spring: it shrinks at once, and goes a little too far on its way back.
void Selectable::Spring(float aim, float seconds) {
    constexpr float kPull = 1400, kBrake = 42, kStep = 1.0f / 240;
    if (scale_ == aim && scaleSpeed_ == 0) return;
    if (seconds > 0.5f) seconds = 0, scale_ = aim, scaleSpeed_ = 0;
    for (; seconds > 0; seconds -= kStep) {
        scaleSpeed_ += ((aim - scale_) * kPull - scaleSpeed_ * kBrake) * kStep;
        scale_ += scaleSpeed_ * kStep;
    }
    if (std::abs(scale_ - aim) < 0.0005f && std::abs(scaleSpeed_) < 0.01f) scale_ = aim, scaleSpeed_ = 0;
}

}  // namespace engine
