#include "economy/timedbags/UITimedBagButton.h"

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "economy/timedbags/UITimedBagItem.h"
#include "economy/timedbags/UITimedBagsBar.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/motion/UIPlayAnimWithFrequence.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UITimedBagButton) {
    FIELDS(button, bg, bagIcon, currencyIconBig, currencyIconSmall, tfLabel, playAnimWithFrequence, parentUiElement);
    METHODS(Setup, UpdateText, Signal_OnTimedBagsRelease, Signal_onNormal, Signal_onOver, Signal_onDisabled);
}

static constexpr Color SummaryColor(float red, float green, float blue) {
    return {red / 255, green / 255, blue / 255, 1};
}

static BagCategory BestTimedCategory(bool onlyReady) {
    BagCategory best = BagCategory::timedCommon;
    for (const TimedBagManager::Bag& bag : TimedBagManager::Get()->BagsSlots)
        if (bag && (!onlyReady || bag->state == TimedBagState::ready)) best = std::max(best, bag->data->Category);
    return best;
}

void UITimedBagButton::Setup() {
    TimedBagManager& bags = *TimedBagManager::Get();
    isBonusReady = GameManager::Instance()->IsFreeCoinsBonusReady(false);
    thereAreBags = bags.FullSlotsNumber() > 0;
    thereAreBagsReady = bags.IsThereBagReady();
    Show(currencyIconBig, !thereAreBags);
    Show(currencyIconSmall, thereAreBags && isBonusReady);
    Show(bagIcon, thereAreBags);

    if (thereAreBagsReady)
        ShowBag(BestTimedCategory(true), Translate("timed_bag_ready"), SummaryColor(0, 255, 65));
    else if (bags.IsThereBagOpening())
        ShowBag(bags.getCurrentOpeningBag()->data->Category, UIRoot::SecondsToTimeString(bags.CurrentBagTimer()),
                SummaryColor(242, 60, 60));
    else if (thereAreBags)
        ShowBag(BestTimedCategory(false), Translate("timed_bag_unlock"), SummaryColor(184, 255, 255));
    else
        ShowBonus();
}

void UITimedBagButton::ShowBag(BagCategory category, const std::string& label, const Color& color) {
    bagIcon->SetSprite(UIData::Get()->GetBagSprite(category));
    tfLabel->SetText(label);
    bg->SetColor(color);
}

void UITimedBagButton::ShowBonus() {
    tfLabel->SetText(isBonusReady ? Translate("menu_collect_now")
                                  : UIRoot::SecondsToTimeString(GameManager::Instance()->TimeToNextFreeCoinsBonus()));
    bg->SetColor(isBonusReady ? SummaryColor(64, 255, 95) : SummaryColor(45, 150, 240));
}

void UITimedBagButton::UpdateText() {
    if (thereAreBags) {
        const float left = TimedBagManager::Get()->CurrentBagTimer();
        if (!thereAreBagsReady && left > 0) tfLabel->SetText(UIRoot::SecondsToTimeString(left));
    } else if (!isBonusReady) {
        isBonusReady = GameManager::Instance()->TimeToNextFreeCoinsBonus() <= 0;
        ShowBonus();
    }
}

static void ShowFirstLockedBag() {
    const UITimedBagsBar* bar = UIRoot::Instance()->MainPage->timedBagsBar;
    for (const TimedBagManager::Bag& bag : TimedBagManager::Get()->BagsSlots)
        if (bar && bag && bag->state == TimedBagState::collected)
            return bar->timedBagItems.at(static_cast<size_t>(bag->slotId))->Signal_OnInfoRelease();
}

void UITimedBagButton::Signal_OnTimedBagsRelease() {
    if (UITimedBagItem::IsFirstBagPending())
        TutorialManager::Get()->EnsureTimedBagFlowOnMainMenu();
    else if (!UITimedBagItem::AcceptsInput())
        return;
    *pressed = true;
    UISound::Click();

    TimedBagManager& bags = *TimedBagManager::Get();
    if (bags.IsThereBagReady()) {
        bags.getCurrentReadyBag();
    } else if (!bags.IsThereBagOpening()) {
        return ShowFirstLockedBag();
    } else if (!PlayerData::Instance()->CanAfford(CurrencyType::HardCurrency,
                                                  bags.getCurrentOpeningBag()->data->MaxPriceToOpen())) {
        return menus::OpenShop(false, "Cash");
    }
    *UIShopPopup::SelectedBagCategory = BagCategory::vip;
    GameManager::GoToPage("OpenBagPage");
}

void UITimedBagButton::Signal_onNormal() {
    if (playAnimWithFrequence) playAnimWithFrequence->SetEnabled(true);
}

void UITimedBagButton::Signal_onDisabled() {
    if (playAnimWithFrequence) playAnimWithFrequence->SetEnabled(false);
}
