#include "economy/bags/AutomaticBagOpener.h"

#include "app/GameManager.h"
#include "economy/bags/EquipToken.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/scene/Type.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(AutomaticBagOpener) {
    FIELDS(autoOpenBtn, opneCheatBtn, isstarted);
    METHODS(Signal_onAutoOpenClick, Signal_onOpenClick);
}

static void BuyAnotherOfTheSameBag() {
    GameManager::Instance()->BoughtAPromoBag = true;
    GameManager::Instance()->BuyBag(*UIShopPopup::SelectedBagCategory);
}

void AutomaticBagOpener::OnStart() {
    Show(autoOpenBtn, false);
    Show(opneCheatBtn, false);
}

void AutomaticBagOpener::OnDisable() {
    StopAllRoutines();
    isstarted = false;
}

void AutomaticBagOpener::Signal_onAutoOpenClick() {
    isstarted = !isstarted;
    StopAllRoutines();
    if (isstarted) StartRoutine(OpenForEver());
}

void AutomaticBagOpener::Signal_onOpenClick() {
    UIOpenBagPage& page = *UIRoot::Instance()->OpenBagMenu;
    page.isCheat = true;
    page.ClearEquipTokens();
    page.SetupOpenBagPage();
    page.OpenBag();
    BuyAnotherOfTheSameBag();
}

engine::Routine AutomaticBagOpener::OpenForEver() {
    const auto& page = UIRoot::Instance()->OpenBagMenu;
    for (;;) {
        do co_await engine::NextFrame();
        while (!page.IsActive());
        page->OpenBag();
        co_await engine::Seconds(4);
        for (const engine::Ref<EquipToken>& token : std::vector(page->getTokenList())) {
            if (!token) continue;
            token->ForceOpenTest = true;
            token->OnTokenClick();
            co_await engine::Seconds(0.75);
        }
        co_await engine::Seconds(2);
        BuyAnotherOfTheSameBag();
        co_await engine::Seconds(1.5);
    }
}
