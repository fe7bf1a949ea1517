#pragma once
// Base of everything that can be pressed: shows its state by its colour, and shrinks a little while pressed. There is
// no "selected" state for the control that was touched last.
#include <memory>

#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerHandlers.h"

namespace engine {

class Sprite;

enum class ControlState { Normal, Over, Pressed, Disabled };

enum class ControlLook {
    None,
    Colors  // but a disabled control shows its disabledSprite, if it has one
};
template <>
struct EnumNames<ControlLook> {
    static constexpr EnumName<ControlLook> names[] = {{"None", ControlLook::None}, {"Colors", ControlLook::Colors}};
};

// These colours are multiplied with the picture's.
struct ControlColors {
    Color normal;
    Color over{0.96f, 0.96f, 0.96f, 1};
    Color pressed{0.82f, 0.82f, 0.82f, 1};
    Color disabled{0.7f, 0.7f, 0.7f, 0.6f};
    float fadeSeconds = 0.08f;
    const Color& Of(ControlState state) const;
};

class Selectable : public Component, public HoverHandler, public PressHandler {
public:
    bool interactable = true;
    Ref<Graphic> target;  // shows the state, and shrinks with everything on it; nullptr: the object's own graphic
    ControlLook look = ControlLook::Colors;
    ControlColors colors;
    std::shared_ptr<const Sprite> disabledSprite;  // none: the picture's own
    float squash = 1;                              // its scale while pressed

    bool IsInteractable() const;  // it and all groups above allow it
    ControlState State() const;

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDisable() override;

    // The canvas calls these in each frame.
    void ShowState(bool allowed);
    float Scale() const { return scale_; }

private:
    ControlState StateWhen(bool allowed) const;
    void Spring(float aim, float seconds);

    bool over_ = false, down_ = false;
    bool shown_ = false;  // has been drawn since it was last enabled
    ControlState shownState_ = ControlState::Normal;
    Color fadeFrom_;
    float faded_ = 0;  // share of the way to the state's colour
    float scale_ = 1, scaleSpeed_ = 0;
};

}  // namespace engine
