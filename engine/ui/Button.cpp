#include "engine/ui/Button.h"

#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<Button, Selectable>("Button").Field("onClick", &Button::onClick);

void Button::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) onClick.Invoke();
}

}  // namespace engine
