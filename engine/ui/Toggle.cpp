#include "engine/ui/Toggle.h"

#include "engine/scene/Type.h"
#include "engine/ui/ToggleGroup.h"

namespace engine {

static const auto type = Describe<Toggle, Selectable>("Toggle")
                             .Field("mark", &Toggle::mark)
                             .Field("isOn", &Toggle::IsOn, &Toggle::SetIsOn)
                             .Field("onValueChanged", &Toggle::onValueChanged);
static const auto group = Describe<ToggleGroup>("ToggleGroup").Field("allowsNone", &ToggleGroup::allowsNone);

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
