#include <gtest/gtest.h>

#include "app/PlayerData.h"
#include "economy/currency/UICoin.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/currency/UICurrencyItem.h"
#include "engine/scene/Time.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/UIManager.h"

namespace {

class Currency : public ::testing::Test {
protected:
    Currency() { engine::World::LoadSceneNow("main"); }

    template <class T>
    static T* Make(const char* templateName) {
        return engine::World::Clone(templateName, UIManager::Get()->pagesRoot)->Get<T>();
    }

    engine::TemporaryData data;
    engine::TestWorld world;
};

}  // namespace

TEST_F(Currency, ACountThatIsTakenBackEndsOnTheBalance) {
    auto* bar = Make<UICurrencyBar>("ui/shell/CurrencyBar");
    bar->UpdateCurrencyBar(false);
    for (uint64_t cash : {50, 0}) {
        PlayerData::Instance()->userData.hardCurrency = cash;
        bar->UpdateInterfaceCurrency(false);
    }
    world.Run(2);
    EXPECT_EQ(bar->tfHardCurrency->GetText(), "0");
}

TEST_F(Currency, AtMostTenFlyAndAllArriveThoughTheGameIsPaused) {
    auto* bar = Make<UICurrencyBar>("ui/shell/CurrencyBar");
    world.Run(0);
    const auto icon = engine::RectTransform::Of(bar->softCurrencyIcon->Owner())->WorldCorners();
    EXPECT_LT(Distance(*UICurrencyBar::COINS_POS, (icon[0] + icon[2]) * 0.5f), 0.01f);
    engine::Time::SetScale(0);
    UICoinsFeedback* feedback = UICoinsFeedback::Instance();
    feedback->SpawnCoins(25, {1, 1, 0}, 0);
    feedback->SpawnCash(-1, {1, 1, 0}, 0);
    world.Run(0.25);
    EXPECT_EQ(feedback->Owner().GetAllBelow<UICoin>().size(), 10u);
    world.Run(3);
    EXPECT_EQ(feedback->Owner().GetAllBelow<UICoin>().size(), 0u);
}

TEST_F(Currency, APrizeCountsDownAndThenShowsWhatItWas) {
    for (PlayerData::CurrencyPrize prize : {PlayerData::CurrencyPrize{6, true}, {900, false}}) {
        auto* item = Make<UICurrencyItem>("ui/shell/CurrencyItem");
        item->Setup(prize);
        item->TogglePrizeRecivingAnim(true);
        world.Run(0.15);
        EXPECT_LT(std::stoi(item->quantity->GetText()), prize.quantity);
        world.Run(3);
        EXPECT_EQ(std::stoi(item->quantity->GetText()), prize.quantity);
        EXPECT_EQ(item->quantity->GetColor(), item->finishedAnimTextColor);
    }
}
