// Widgets that content packages may contain, but no screen of the game has.
#include "core/xml/XMLReader.h"
#include "engine/scene/Content.h"
#include "promotions/game/carousel/VazizoPromoCarouselData.h"
#include "promotions/game/carousel/VazizoPromoCarouselItem_Main.h"
#include "promotions/game/packs/PromoManager.h"
#include "promotions/game/packs/UIPromoPanel.h"
#include "promotions/game/VazizoPromotions.h"
#include "tests/support/GameTest.h"

namespace {

using namespace engine;

class OfferWidgets : public GameTest {};

TEST_F(OfferWidgets, ASmallBadgeTakesPressesOnceACarouselShowsIt) {
    const Ref<SceneObject> badge = World::Clone("promotions/SmallBadge", &Screen("MainPage"));
    auto* button = badge->Get<JuskPromoBtn>();
    auto* controller = badge->Get<UIPromoBadgeController>();
    std::string pressed;
    button->SetOfferId("P");
    button->SetClickCallback([&](const std::string& offerId) { pressed += offerId; });
    world.Run(1);
    button->OnClick();

    Brum_PromotionSystem::Carousel carousel;
    carousel.AddItem(std::make_shared<VazizoPromoCarouselItem_Main>("P", 0, 2, carousel, *badge, *controller));
    carousel.Refresh();
    button->OnClick();
    EXPECT_EQ(pressed, "P");

    VazizoPromoCarouselData group("P");
    group.AddBadge(controller, badge);
    group.SetCooldown(2);
    group.SetFixedState(true);
    EXPECT_FALSE(group.Update(9));
    group.SetFixedState(false);
    EXPECT_FALSE(group.Update(2.1f));
    EXPECT_TRUE(group.Update(0.2f));

    VazizoPromotions::Instance()->AddPromoButton("P", button);
    VazizoPromotions::Instance()->UnloadPromoButton("P");
    EXPECT_FALSE(badge);
}

TEST_F(OfferWidgets, AnOlderPackOpensAtItsPageAndSells) {
    PromoManager& manager = *PromoManager::Instance();
    const auto read = [](const std::string& text) {
        return std::move(Vosk::XML::XMLReader().read(text)->children.at(0));
    };
    manager.ParseConfigData("pack", *read("<pack><purchase_id_0><![CDATA[cash_pack_0]]></purchase_id_0></pack>"));
    manager.ParseEntryPoints("pack", *read(R"(<ways><entrypoint_btn placeholder="left"/>
        <entrypoint_trigger page="MainPage" min="2" max="2" probability="101"/></ways>)"));
    EXPECT_EQ(manager.GetPromoBtnData("pack", "left").btn, "default");
    EXPECT_FALSE(manager.HasEntryPointBtn("pack", "right"));

    const SceneObject* original = Content::Template("test/Pack", R"(<object template="ui/Popup" active="false">
        <UIPromoPanel/></object>)");
    auto* panel = World::Clone(*original, UIManager::Get()->pagesRoot)->Get<UIPromoPanel>();
    panel->SetBundleId("pack");
    manager.promoPanelDictionary.Set(*GameManager::PromoPackName = "pack", panel);
    for (const char* page : {"MainPage", "HubPage"}) manager.OnChangePage(page);
    EXPECT_FALSE(manager.GetActivePromoPanel());
    manager.OnChangePage("MainPage");
    ASSERT_EQ(manager.GetActivePromoPanel(), panel);

    world.Run(1);
    const auto cash = Player().userData.hardCurrency;
    panel->OnBuyClick(0);
    world.Run(1);
    EXPECT_EQ(Player().userData.hardCurrency, cash + 10);
}

}  // namespace
