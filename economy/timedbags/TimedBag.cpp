#include "economy/timedbags/TimedBag.h"

#include "economy/timedbags/UITimedBagsBar.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

void TimedBag::setState(TimedBagState value) {
    state = value;
    const UIRoot* root = UIRoot::Instance();
    const UIManager* screens = UIManager::Get();
    if (!root || !screens) return;

    std::string page = screens->ActivePageName();
    if (page == "MainPage") {
        if (root->MainPage->timedBagsBar) root->MainPage->timedBagsBar->OnShow();
        root->MainPage->SetupElements();
    } else if (page == "RewardPage") {
        root->RewardPage->SetupElements(false);
    }
}
