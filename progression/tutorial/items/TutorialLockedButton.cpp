#include "progression/tutorial/items/TutorialLockedButton.h"

#include <utility>

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE(TutorialLockedButton, TutorialGroupMember) {
    FIELDS(padlockBody, padlockHook);
    type.Needs<engine::Button>();
}

void TutorialLockedButton::OnStart() {
    Subscribe();
    SetUsable(TutorialAllowsUse());
}

void TutorialLockedButton::OnFrame() {
    if (!usable_) Get<engine::Button>()->interactable = false;
}

void TutorialLockedButton::OnTutorialStateChanged(bool /*gfxLocked*/, bool usable, int /*state*/, int /*step*/) {
    SetUsable(usable);
}

// Sets `interactable` only when the lock changes: an unlocked button may be disabled for other reasons.
void TutorialLockedButton::SetUsable(bool usable) {
    Show(padlockBody, !usable);
    Show(padlockHook, !usable);
    if (std::exchange(usable_, usable) != usable) Get<engine::Button>()->interactable = usable;
}
