#include <filesystem>

#include "engine/scene/Content.h"
#include "engine/ui/controls/Button.h"
#include "promotions/game/offers/OfflinePromoManager.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/panels/UIPromoGfx.h"
#include "tests/support/GameTest.h"

namespace {

using Offers = OfflinePromoManager;

class LocalOffers : public GameTest {
protected:
    bool Comes() {
        Game().showPromotionPopupTimer = -1;
        return ComesByItself();
    }
    bool ComesByItself() {
        const bool comes = RunUntil([] { return Root().popupPromoConfirm.IsActive(); }, 7);
        world.Run(1);
        return comes;
    }
    void Answer(const char* handler) {
        Screen("PopupPromoConfirm").Call(handler);
        world.Run(2);
    }
};

TEST_F(LocalOffers, TheStarterPackOutlivesTooLittleCashAndLostWindowsButNotTwoDays) {
    for (int wins : {1, 2, 5, 6}) Offers::HandleMatchWon(wins);
    EXPECT_FALSE(Offers::IsActive("STARTERPACK"));
    Offers::HandleMatchWon(3);
    ASSERT_TRUE(Comes());
    Screen("PopupPromoConfirm").SetActive(false);
    ASSERT_TRUE(Comes());

    Player().userData.hardCurrency = 29;
    Answer("Signal_OnBuyRelease");
    EXPECT_TRUE(Root().ShopScrollerPage.IsActive());
    EXPECT_FALSE(Offers::IsPurchased("STARTERPACK"));
    Screen("ShopScrollerPage").Call("OnBackButtonAction");
    ASSERT_TRUE(ComesByItself());
    Answer("OnBackButtonAction");

    Offers::SetActivatedAt("STARTERPACK", Offers::GetActivatedAt("STARTERPACK") - 48 * 3600);
    EXPECT_FALSE(Comes());
    Offers::HandleMatchWon(4);
    EXPECT_FALSE(Offers::IsActive("STARTERPACK"));
}

TEST_F(LocalOffers, EachLeagueFromTheFourthCelebratesOnce) {
    Player().userData.SetLevel(3);
    Offers::HandleTierMatchWon(4);
    EXPECT_TRUE(log.Has("blocked by user level gate"));
    Player().userData.SetLevel(4);
    Offers::HandleTierMatchWon(3);
    EXPECT_FALSE(Offers::IsActive("TIER_PACK_1_LOW"));
    Offers::HandleTierMatchWon(4);
    EXPECT_TRUE(Offers::IsActive("TIER_PACK_1_LOW"));

    Offers::HandlePurchaseSucceeded("promo_pack_1");
    Offers::HandleTierMatchWon(4);
    EXPECT_FALSE(Offers::IsActive("TIER_PACK_1_LOW"));
    Offers::HandleTierMatchWon(5);
    EXPECT_TRUE(Offers::IsActive("TIER_PACK_1_LOW"));

    VazizoTierPromotions::Instance()->OnInappPurchase("promo_pack_1");
    Offers::HandleTierMatchWon(6);
    EXPECT_TRUE(Offers::IsActive("TIER_PACK_1_HIGH"));
    EXPECT_FALSE(Offers::IsActive("TIER_PACK_1_LOW"));

    Offers::ClearAllOfflinePromoPrefs();
    EXPECT_FALSE(Offers::HasTriggeredPromoForTier(4));
    EXPECT_EQ(Offers::GetLastRequestedTier(), -1);
}

TEST_F(LocalOffers, OneWithAPackageHasAPanelOfItsOwn) {
    Offers::Entry entry{.PromoId = "LOST", .ProductId = "cash_pack_0", .BundleFileName = "lost"};
    entry.Mode = OfflinePromoConfig::UiMode::AssetBundlePanel;
    EXPECT_FALSE(Offers::Instance()->TryShow(entry));
    EXPECT_TRUE(log.Has("Bundle file not found"));

    entry.PromoId = "OWN";
    entry.BundleFileName =
        std::filesystem::absolute(engine::Content::Folder() + "/../tests/server/stories/offers/starter");
    ASSERT_TRUE(Offers::Instance()->TryShow(entry));
    world.Run(1);
    const auto cash = Player().userData.hardCurrency;
    Screen("OWNPanel/content/root").Get<UIPromoGfx>()->btGetNow->onClick.Invoke();
    world.Run(2);
    EXPECT_EQ(Player().userData.hardCurrency, cash + 10);
    EXPECT_FALSE(Screen("OWNPanel").IsActive());
}

}  // namespace
