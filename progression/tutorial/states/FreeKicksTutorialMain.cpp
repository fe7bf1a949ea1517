#include "progression/tutorial/states/FreeKicksTutorialMain.h"

#include "app/GameManager.h"
#include "engine/scene/Type.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

DESCRIBE(FreeKicksTutorialMain, TutorialState) {}

static constexpr int kRaceButtonGroup = 2;

void FreeKicksTutorialMain::OnEnter() {
    // If the free kicks' popup is open, the next lesson starts at once. Until then the race's button shows no padlock.
    const UIPopup* popup = UIManager::Get()->FrontPopup();
    const bool lessonFollows = popup && popup->Owner().Name() == "FreeKicksUnlockedPopup";
    for (LockedAffectedItems& group : lockedAffectedItemsGroups)
        if (group.itemId == kRaceButtonGroup) group.dontShowLockedGfx = lessonFollows;

    const UIRoot& root = *UIRoot::Instance();
    if (!root.MainPage.IsActive() && !root.OpenBagMenu.IsActive()) GameManager::GoToPage("MainPage");
}
