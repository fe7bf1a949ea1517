#include "ui/core/UIButton.h"

#include "engine/physics/BoxCollider2D.h"
#include "engine/scene/Type.h"

using S = UIButton::StateType;

DESCRIBE(UIButton) {
    type.Needs<engine::BoxCollider2D>();
    FIELDS(normal, onHover, onPressed, disabled, inputLayer, resizeOffset, minSize, shouldDisablePressSignal,
           shouldDisableReleaseSignal, onPressedEvent, onReleaseEvent, onReleaseOutsideEvent, onMouseOverEvent,
           onMouseOutEvent, onEnableEvent, onDisableEvent);
}

void UIButton::OnEnable() {
    if (!IsDisabled()) SetState(S::Normal);
}

bool UIButton::Contains(engine::Vector2 worldPoint) const {
    return Get<engine::BoxCollider2D>()->Contains(worldPoint);
}

const Vosk::Core::Signal* UIButton::SignalTo(S state) const {
    if (state_ == S::Disabled) return &onEnableEvent;
    if (state == S::Disabled) return &onDisableEvent;
    if (state_ == S::Pressed) {
        if (!*enableReleaseSignals && shouldDisableReleaseSignal) return nullptr;
        return state == S::MouseOver ? &onReleaseEvent : &onReleaseOutsideEvent;
    }
    if (state == S::Pressed) return !*enablePressSignals && shouldDisablePressSignal ? nullptr : &onPressedEvent;
    return state == S::MouseOver ? &onMouseOverEvent : &onMouseOutEvent;
}

void UIButton::SetState(S state) {
    if (state == state_) return;
    const int change = ++changes_;
    if (const Vosk::Core::Signal* signal = SignalTo(state)) signal->Invoke(this);
    if (changes_ != change) return;
    state_ = state;
    engine::SceneObject* const looks[] = {normal, onHover, onPressed, disabled};
    engine::SceneObject* shown = looks[static_cast<int>(state)];
    for (engine::SceneObject* look : looks)
        if (look && look != shown) look->SetActive(false);
    if (shown) shown->SetActive(true);
    Get<engine::BoxCollider2D>()->SetEnabled(state != S::Disabled);
}
