#include <algorithm>

#include "app/Translate.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIBagCardSection.h"
#include "economy/timedbags/TimedBagManager.h"
#include "economy/timedbags/UITimedBagButton.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "tests/support/GameTest.h"
#include "ui/shell/UIData.h"

using BagWidgetsTest = GameTest;

TEST_F(BagWidgetsTest, TheSummaryShowsAReadyBagBeforeABetterOneThatIsLocked) {
    TimedBagManager& bags = *TimedBagManager::Get();
    UITimedBagButton& button =
        *engine::World::Clone("bags/TimedBagButton", &Screen("MainPage"))->Get<UITimedBagButton>();
    button.Setup();
    EXPECT_TRUE(button.currencyIconBig->IsLive() && !button.bagIcon->IsLive());

    bags.AddBagInSlot(3101);
    bags.AddBagInSlot(3109);
    button.Setup();
    EXPECT_EQ(button.tfLabel->GetText(), Translate("timed_bag_unlock"));
    EXPECT_EQ(button.bagIcon->GetSprite(), UIData::Get()->GetBagSprite(BagCategory::timedVip));

    bags.BagsSlots[0]->setState(TimedBagState::ready);
    button.Setup();
    EXPECT_EQ(button.tfLabel->GetText(), Translate("timed_bag_ready"));
    EXPECT_EQ(button.bagIcon->GetSprite(), UIData::Get()->GetBagSprite(BagCategory::timedCommon));
}

TEST_F(BagWidgetsTest, TheCardRowShowsAsManyCardsAsAreSure) {
    UIBagCardSection& row = *engine::World::Clone("bags/CardRow", &Screen("MainPage"))->Get<UIBagCardSection>();
    for (bool vip : {true, false}) {
        row.Setup({.premiumCards = 2, .vipCards = 1}, vip);
        EXPECT_EQ(std::ranges::count_if(row.cardIcons, [](const auto& icon) { return icon->IsLive(); }), vip ? 1 : 2);
        EXPECT_EQ(row.tfDesc->GetText(), Translate(vip ? "card_vip_singular" : "card_premium_plural"));
    }
}
