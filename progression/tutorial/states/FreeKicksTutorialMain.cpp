#include "progression/tutorial/states/FreeKicksTutorialMain.h"

#include "app/GameManager.h"
#include "engine/scene/Type.h"
#include "ui/UIRoot.h"

DESCRIBE(FreeKicksTutorialMain, TutorialState) {}

void FreeKicksTutorialMain::OnEnter() {
    const UIRoot& root = *UIRoot::Instance();
    if (!root.MainPage.IsActive() && !root.OpenBagMenu.IsActive()) GameManager::GoToPage("MainPage");
}
