
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/deals/UIDailyDealsOfferItem.h"
#include "economy/shop/cards/UIShopFreeCoins.h"
#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "economy/shop/sections/UIViewPagerPageContainer.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/ui/Text.h"
#include "localbackend/OfflineBackendService.h"
#include "tests/support/GameTest.h"

namespace {

using ShopState = UIShopPopup::State;

class Shop : public GameTest {
protected:
    void Give(const char* currency, int amount) {
        Backend().GrantDevCheat(currency, amount, "");
        OfflineBackendService::SynchronizeCurrencyBalances();
    }
    UIShopPopup& OpenOlderShop() {
        UIManager::Get()->PushPopup("ShopPopup");
        world.Run(1);
        return *Screen("ShopPopup").Get<UIShopPopup>();
    }
    static OfflineBackendService& Backend() { return *OfflineBackendService::Instance(); }
    static int ActiveCards(const engine::SceneObject& object) {
        if (!object.IsActive()) return 0;
        int count = object.Get<UIShopPurchaseItem>() != nullptr;
        for (int i = 0; i < object.ChildCount(); ++i) count += ActiveCards(*object.Child(i));
        return count;
    }
};

TEST_F(Shop, WhatIsInViewIsThereAfterAFrameAndTheRestSleeps) {
    UIManager::Get()->PushPopup("ShopScrollerPage");
    world.Run(2.0 / 60);
    EXPECT_EQ(ActiveCards(Screen("ShopScrollerPage")), 6);  // the daily row and the bags
    world.Run(2);
    EXPECT_EQ(ActiveCards(Screen("ShopScrollerPage")), 6);

    Root().ShopScrollerPage->ScrollTo("Cash");
    world.Run(1);
    EXPECT_EQ(ActiveCards(Screen("ShopScrollerPage")), 12);  // the packs
}

TEST_F(Shop, TheDailyBallThatIsBoughtIsTheOneThatIsShown) {
    Give("cash", 500);
    const int cash = Backend().SavedCash();
    RididizaDailyDealsManager& deals = *RididizaDailyDealsManager::GetInstance();
    auto shown = [&] { return BallsManager::Get()->GetBall(deals.GetThisDealCard(0)->FirstProductId()); };

    // The backend already has the next deal, but the game hasn't asked for it yet.
    const auto stale = shown();
    world.Run(deals.GetThisDealRemainingTime() + 1, 0.25);
    EXPECT_TRUE(deals.TryBuyDeal(deals.BallDealId));
    world.Run(1);
    EXPECT_EQ(Backend().SavedCash(), cash);
    ASSERT_NE(shown(), stale);

    EXPECT_TRUE(deals.TryBuyDeal(deals.BallDealId));
    EXPECT_FALSE(deals.TryBuyDeal(deals.BallDealId));
    world.Run(1);
    EXPECT_EQ(Backend().SavedCash(), cash - 100);
    EXPECT_EQ(Backend().GetProductQuantity(shown()->BallData->QuantityId), 1);
    EXPECT_EQ(shown()->Quantity, 1);
}

TEST_F(Shop, ANewBallRaisesTheFreeCoinsBesideIt) {
    Give("cash", 500);
    UIManager::Get()->PushPopup("ShopScrollerPage");
    world.Run(2);
    const auto* freeCoins = Screen("ShopScrollerPage").GetBelow<UIShopFreeCoins>();
    const std::string before = freeCoins->tfValue->GetText();
    RididizaDailyDealsManager& deals = *RididizaDailyDealsManager::GetInstance();
    ASSERT_TRUE(deals.TryBuyDeal(deals.BallDealId));
    world.Run(1);
    EXPECT_NE(freeCoins->tfValue->GetText(), before);
}

// The deals may end while a shop is being built.
TEST_F(Shop, AnOfferThatWasNeverShownMayGoWithoutAWord) {
    RididizaDailyDealsManager& deals = *RididizaDailyDealsManager::GetInstance();
    engine::SceneObject* hidden = engine::World::Create("Hidden");
    hidden->SetActive(false);
    engine::SceneObject* offer = engine::World::Clone(*deals.DailyDealsOfferPrefab.at(0), hidden);
    deals.Subscribe(offer->Get<UIDailyDealsOfferItem>());
    offer->DestroyNow();
    world.Run(0);
    world.Run(deals.GetThisDealRemainingTime() + 1, 0.25);
    EXPECT_TRUE(deals.HaveDealsEnded());
}

TEST_F(Shop, ACardOfTheRowIsBoughtOnceAndWithoutAComplaint) {
    ConfigurationManager& configuration = *ConfigurationManager::Instance();
    engine::JsonObject general = configuration.generalDictionary.Object();
    general.Set("newShopEnabled", engine::JsonObject{{"_value", "false"}});
    configuration.generalDictionary = general;
    configuration.abTestedDataReady = false;
    ASSERT_FALSE(configuration.IsNewShopEnabled());
    Give("cash", 1000);
    const int cash = Backend().SavedCash();
    DealsManager& row = *DealsManager::Get();
    const auto ball = BallsManager::Get()->GetBall(row.GetThisDealCard(1)->GetProductId());
    UIManager::Get()->PushPopup("ShopScrollerPage");
    for (int press = 0; press < 2; ++press) {
        world.Run(1);
        row.BuyDealCardRequest(1);
    }
    world.Run(1);
    EXPECT_EQ(Backend().SavedCash(), cash - 300);
    EXPECT_EQ(static_cast<int>(Player().userData.hardCurrency), cash - 300);
    EXPECT_EQ(ball->Quantity, 1);
    EXPECT_FALSE(Screen("FeedbackNegativeMessage").IsActive());
}

TEST_F(Shop, ADealsPriceGoesByWhatWasBoughtBefore) {
    DailyOffer offer{
        .offerData = {.prizes = {100, 150}, .currencies = {"coins", "cash"}, .remaining = 3, .max_buyable = 3}};
    for (auto [price, currency] : {std::pair{100, "coins"}, {150, "cash"}, {150, "cash"}}) {
        EXPECT_TRUE(offer.GetCanBeBought());
        EXPECT_EQ(offer.GetPrice(), price);
        EXPECT_EQ(offer.GetCurrency(), currency);
        ++offer.boughtInThisSession;
    }
    EXPECT_FALSE(offer.GetCanBeBought());
}

TEST_F(Shop, AKitOfWhichHeOwnsAPieceIsPutOnAndTakenOff) {
    for (const char* shirt : {"700", "701", "702", "703"})
        Player().UpdateProduct(shirt, PlayerData::UpdateType::product, 1);
    *UIShopScrollerPage::areaToBeShownAtStartup = "Kits";
    UIManager::Get()->PushPopup("ShopScrollerPage");
    world.Run(1);
    UIViewPagerPageContainer& page = *engine::World::FindFirst<UIViewPagerPageContainer>();
    ASSERT_TRUE(page.btEquipGo->IsActive());
    for (const char* label : {"items_equipped", "menu_equip"}) {
        page.Signal_OnBtSetEquipmentRelease();
        world.Run(1);
        EXPECT_EQ(page.tfEquipButtonLabel->GetText(), Translate(label));
    }
}

TEST_F(Shop, BackInTheOlderShopUndoesOneStep) {
    *UIShopPopup::fromOpenBag = true;
    UIShopPopup& shop = OpenOlderShop();
    shop.OnSoftCurrencyPlusRelease();
    shop.OnHardCurrencyPlusRelease();
    shop.GoToWantedSectionWhenAlreadyOpened(ShopState::Balls);
    for (ShopState state : {ShopState::HardCurrency, ShopState::Bags, ShopState::MenuPage, ShopState::NONE}) {
        shop.Signal_OnBackRelease();
        world.Run(1);
        EXPECT_EQ(shop.CurrentState(), state);
    }
    EXPECT_FALSE(UIManager::Get()->FrontPopup());
    EXPECT_FALSE(*UIShopPopup::fromOpenBag);
}

TEST_F(Shop, TheOlderShopSellsTheReducedBagAndThenOpensIt) {
    Give("cash", 200);
    const int cash = Backend().SavedCash();
    *UIShopPopup::gotoBags = *UIShopPopup::BagDiscountEnabled = true;
    *UIShopPopup::SelectedBagCategory = BagCategory::premium;
    UIShopPopup& shop = OpenOlderShop();
    EXPECT_TRUE(shop.bagPremiumDiscountRoot->IsActive());

    shop.Signal_OnPremiumBagRelease();
    world.Run(1);
    EXPECT_EQ(Backend().SavedCash(), cash - 110);
    EXPECT_TRUE(shop.BagsSection->FindChild("PremiumBag/btOpen")->IsActive());
    shop.Signal_OnPremiumBagRelease();
    EXPECT_TRUE(WaitForPage("OpenBagPage"));
    EXPECT_EQ(Backend().SavedCash(), cash - 110);
}

}  // namespace
