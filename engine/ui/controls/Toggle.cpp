#include "engine/ui/controls/Toggle.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/ToggleGroup.h"

namespace engine {

DESCRIBE(Toggle, Selectable) {
    FIELDS(mark);
    PROPERTIES(IsOn);
    FIELDS(onValueChanged);
}

DESCRIBE(ToggleGroup) {
    FIELDS(allowsNone);
}

void Toggle::Show() {
    if (mark) mark->SetActive(on_);
}

void Toggle::SetIsOn(bool on) {
    if (on == on_) return;
    on_ = on;
    Show();
    ToggleGroup* group = Owner().GetAbove<ToggleGroup>();
    if (on && group)
        for (Toggle* other : group->Owner().GetAllBelow<Toggle>(true))
            if (other != this) other->SetIsOn(false);
    onValueChanged.Invoke(on);
}

void Toggle::OnPointerClick(PointerEvent&) {
    const ToggleGroup* group = Owner().GetAbove<ToggleGroup>();
    if (IsInteractable() && !(on_ && group && !group->allowsNone)) SetIsOn(!on_);
}

}  // namespace engine
