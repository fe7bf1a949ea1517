#include "engine/ui/Button.h"

#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<Button, Selectable>("Button").Field("onClick", &Button::clickCalls);

void Button::OnPointerClick(PointerEvent&) {
    if (!IsInteractable()) return;
    onClick.Invoke();
    for (const NamedCall& call : std::vector(clickCalls)) call.Invoke();
}

}  // namespace engine
