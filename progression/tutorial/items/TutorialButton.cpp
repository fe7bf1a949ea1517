#include "progression/tutorial/items/TutorialButton.h"

#include <utility>

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(TutorialButton, TutorialItem) {
    type.Needs<engine::Button>();
}

void TutorialButton::OnCreate() {
    TutorialItem::OnCreate();
    engine::Button& button = *Get<engine::Button>();
    clickFoward_ = std::exchange(button.onClick, {});
    button.onClick.Add(this, &TutorialButton::OnClick);
}

bool TutorialButton::PassesClickOn() const {
    const bool online = IsOnline();
    if (!online && lockedOffline) return false;
    if (usable) return true;
    const bool isCompleted = TutorialManager::Get() && TutorialManager::Get()->IsCompleted();
    return !lockGfxActive && (isCompleted || (!online && forcedActiveOffline));
}

void TutorialButton::OnClick() {
    if (PassesClickOn())
        clickFoward_.Invoke();
    else if (!usable && lockGfxActive && IsOnline())
        PlayLook("locked_feedback");
}
