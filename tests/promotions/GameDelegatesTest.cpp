#include "analytics/VazizoABTests.h"
#include "promotions/game/delegates/PList.h"
#include "promotions/game/delegates/VazizoPromoActionDelegate.h"
#include "promotions/game/delegates/VazizoPromoDataAccessDelegate.h"
#include "promotions/game/delegates/VazizoPromoPersistenceDelegate.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/abtest_registration.h"
#include "tests/support/GameTest.h"

namespace {

using Brum_PromotionSystem::ActionResult;
using Brum_PromotionSystem::PopupAction;
using Brum_PromotionSystem::TextList;

class GameDelegates : public GameTest {};

TEST_F(GameDelegates, OnlyAPurchaseThatHasBegunIsDelayed) {
    const struct {
        const char *type, *parameter;
        ActionResult result;
    } cases[] = {{"dismiss", "", ActionResult::Success},
                 {"url", "a#b", ActionResult::Success},
                 {"dance", "", ActionResult::Failure},
                 {"redirect", "", ActionResult::Failure},
                 {"redirect", "moon", ActionResult::Success},
                 {"redirect", "shop|Cash", ActionResult::Success},
                 {"transaction", "nothing", ActionResult::Failure},
                 {"transaction", "promo_pack_2", ActionResult::Failure},  // too expensive
                 {"transaction", "cash_pack_0", ActionResult::Delayed}};
    for (const auto& c : cases) {
        const auto action = PopupAction::Fixed("P", "P_action", c.type, c.parameter, {}, {});
        EXPECT_EQ(VazizoPromoActionDelegate("Promotion").PerformAction(action), c.result) << c.type << c.parameter;
    }
    EXPECT_TRUE(Root().ShopScrollerPage.IsActive());
}

TEST_F(GameDelegates, ASystemClearsOnlyItsOwnPendingPurchases) {
    VazizoPromoPersistenceDelegate common("Promotion"), progressive("Pom");
    common.SetOwnPromos({"A"});
    common.PersistAction(PopupAction::Fixed("A", "A_action", "transaction", "a", {}, {}));
    for (int twice = 0; twice < 2; ++twice)
        progressive.PersistAction(PopupAction::Fixed("B", "B_action", "transaction", "b", {"X", "", "Y", ""}, {}));
    common.ClearAll();

    const std::vector<PopupAction> left = progressive.RetrieveActions();
    ASSERT_EQ(VazizoPromoPersistenceDelegate::BuildActionIdsCSV(left), "B_action");
    EXPECT_EQ(left[0].Parameter(), "b");
    EXPECT_EQ(left[0].SuccessEvents(), (TextList{"X", "", "Y"}));
}

TEST_F(GameDelegates, OffersLearnWhoThePlayerIs) {
    VazizoPromoDataAccessDelegate player;
    VazizoABTests::Instance().TreatABTestData({{"price", "B"}});
    EXPECT_EQ(player.GetStringProperty("LoginType"), "USER_LOGGED_IN_AS_GUEST");
    EXPECT_EQ(player.GetStringProperty("ABtest", {{"id", "price"}}), "B");
    EXPECT_EQ(player.GetStringProperty("ABtest", {{"id", 4}}), "");
    EXPECT_EQ(player.GetNumberProperty("SoftCurrencyBalance"), 1000);
    EXPECT_EQ(player.GetNumberProperty("Promotion"), 0);
    Player().productsOwned.Set(7, {7, 1});
    EXPECT_TRUE(player.PlayerOwnsProduct("7"));
    EXPECT_FALSE(player.PlayerOwnsProduct("ball"));

    const Data::PList tests(
        "<plist><dict><key>a</key><true/><key>b</key><dict><key>n</key><integer>3</integer></dict>"
        "<key>cut</key></dict></plist>");
    EXPECT_EQ(tests.Find("b")->Find("n")->Int, 3);
    EXPECT_FALSE(tests.Find("cut"));
}

TEST_F(GameDelegates, LimitsCountEachButtonAndSurviveDamage) {
    PromoPurchaseLimit& limits = VazizoPromotions::Instance()->promoPurchaseLimit;
    limits.Setup({{"P", {{0, {2, ""}}, {1, {1, ""}}}}});
    for (int button : {0, 0, 5}) limits.OnPromoPurchaseSuccessful("P", button);
    EXPECT_FALSE(limits.AllPurchasesHaveBeenCompleted("P"));
    limits.OnPromoPurchaseSuccessful("P", 1);
    EXPECT_TRUE(limits.AllPurchasesHaveBeenCompleted("P"));
    EXPECT_EQ(engine::Settings::Shared().GetText("ppk_ppc_"), R"({"P":{"0":2,"1":1}})");

    for (const auto& [saved, left] :
         {std::pair("[1,2]", 2), {R"({"P":{"0":1,"x":7},"Q":3})", 1}, {R"({"P":{"0":-9999999999}})", 2}}) {
        engine::Settings::Shared().SetText("ppk_ppc_", saved);
        limits.OnInitializationEnd();
        EXPECT_EQ(limits.GetNumRemainingPurchasesForPromo("P", 0), left) << saved;
    }
}

}  // namespace
