#include "engine/ui/controls/Button.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Button, Selectable) {
    FIELDS(onClick, isSwitch);
}

void Button::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) onClick.Invoke();
}

}  // namespace engine
