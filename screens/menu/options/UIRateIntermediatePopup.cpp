#include "screens/menu/options/UIRateIntermediatePopup.h"

#include "engine/scene/Type.h"
#include "screens/menu/main/MenuActions.h"

DESCRIBE(UIRateIntermediatePopup, UIWindow) {
    FIELDS(AndroidDisabledItems);
    METHODS(OnEnter, Signal_OnRateRelease, Signal_OnCancelRelease);
}

void UIRateIntermediatePopup::Setup(std::function<void()> approveBehaviour, std::function<void()> denyBehaviour) {
    approveBehaviour_ = std::move(approveBehaviour);
    denyBehaviour_ = std::move(denyBehaviour);
    menus::ShowAll(AndroidDisabledItems, false);
}

void UIRateIntermediatePopup::Answer(bool likesIt) {
    if (!Press(Gate::None)) return;
    const std::function<void()> behaviour = likesIt ? approveBehaviour_ : denyBehaviour_;
    approveBehaviour_ = denyBehaviour_ = nullptr;
    Close();
    if (likesIt) Remove();  // the next question takes its place
    if (behaviour) behaviour();
}
