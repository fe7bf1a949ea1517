#include "engine/scene/World.h"
#include "promotions/engine/client/PromotionManager.h"
#include "tests/promotions/engine/Host.h"

namespace tessaron::promotionsystem {
namespace {

struct View : IPromotionButton, IPromotionPopup {
    explicit View(std::string offer) : id(std::move(offer)) {}
    std::string OfferId() const override { return id; }
    std::string getOfferId() const override { return id; }

    std::string id;
};

class PromotionClient : public testing::Test, public IPromotionSystemClientDelegate {
protected:
    PromotionSystemClient& Start(std::initializer_list<std::string> offers) {
        Value configuration = PropertyList::Read(Offers(offers));
        EXPECT_FALSE(manager.setupPromotionClientWithConfigObject(configuration, "S", nullptr));
        manager.initWithPromotionClientDelegate(this, nullptr);
        manager.setupPromotionClientWithConfigObject(configuration, "S", nullptr);
        manager.setCurrentTimestamp(now);
        return *manager.getClientForSystem("S");
    }
    // Returns what the host was told during these seconds; a dot is a second.
    std::string Run(int seconds) {
        for (int i = 0; i < seconds; ++i, told += ".") {
            manager.setCurrentTimestamp(now += kSecond);
            world.Run(1.01, 0.101);
        }
        return std::exchange(told, "");
    }
    Outcome Done(const std::string& what, Outcome outcome = PROMOTION_ACTION_RETURN_TYPE_SUCCESS) {
        told += what;
        return outcome;
    }

    Outcome redirectToTarget(Id target, const PopupActionParametersVO&, System&) override {
        return Done("to " + target);
    }
    Outcome makePurchase(Id product, Id offer, const OutcomeEvents&, const OutcomeEvents&, System&) override {
        return Done("buy " + product + " of " + offer, PROMOTION_ACTION_RETURN_TYPE_DELAYED_RESPONSE);
    }
    Outcome openStoreWithAppId(Id, System&) override { throw PromoError("no store"); }
    Outcome openBrowserWithURL(Id url, System&) override { return Done("open " + url); }
    bool canShowOfferPopup(Id offer, System&, bool) override { return offer != barred; }
    bool canShowOfferBadge(Id offer, System&) override { return offer != barred; }
    std::shared_ptr<IPromotionPopup> getPopupForOffer(Id offer, IPromotionSystemClient&, System&) override {
        return std::make_shared<View>(offer);
    }
    std::shared_ptr<IPromotionButton> getPromoButtonForOffer(PromotionOffer* offer, const BadgeInfo*,
                                                             std::function<void()> callback, System&) override {
        press = callback;
        return std::make_shared<View>(offer->Name());
    }
    void showBadge(std::shared_ptr<IPromotionButton> badge, System&) override { told += badge->OfferId(); }
    void hideCurrentBadgeForSystem(System&) override { told += "-"; }
    void badgeButtonPressed(Id offer, System&) override { told += "pressed " + offer; }
    double getDefaultBadgeCycleCooldownForSystem(System&) override { return 1500; }
    bool userOwnsProductsInList(const ValueList&, bool, System&) override { return owns; }

    engine::TestWorld world;
    PromotionManager manager;
    double now = At("2030-01-15 09:00:00");
    std::string told, barred;
    bool owns = false;
    std::function<void()> press;
};

TEST_F(PromotionClient, BadgesTakeTurns) {
    const std::string badge = "'badgeText':'t','badgeImage':'i','popUpCustomData':{'productsThatKill':[1]}";
    Start({Offer("A", badge + ",'badgeCycleCooldown':-1"), Offer("B", badge + ",'badgeCycleCooldown':2500"),
           Offer("C", "'badgeText':'t'")})
        .activateBadgeCycling();
    EXPECT_EQ(Run(8), "A..B...A..B.");
    press();
    barred = "A";
    EXPECT_EQ(Run(5), "pressed B.....");
    owns = true;
    EXPECT_EQ(Run(2), "-..");

    owns = false;
    manager.resetSystems();
    EXPECT_EQ(Run(2), "-..");
    EXPECT_EQ(manager.getNextShowableOfferForSystem("S"), "B");
}

TEST_F(PromotionClient, ChoosesPopupsAndPassesActionsOn) {
    PromotionSystemClient& client = Start(
        {Offer("A", Replaces("bag", "cheap")),
         Offer(
             "B",
             "'popUpActions':{'buy':{'actionType':'transaction','parameters':{'transactionId':'pack'}},"
             "'shop':{'actionType':'redirect','parameters':{'target':'coinShop'}},'nowhere':{'actionType':'redirect'},"
             "'web':{'actionType':'url','parameters':{'url':'u'}},'app':{'actionType':'store','parameters':{'appId':1}}"
             ","
             "'close':{'actionType':'dismiss','popUpActionDismissesPopup':true}}")});
    barred = "A";
    EXPECT_EQ(manager.getNextShowablePopupForSystem("S")->getOfferId(), "B");
    EXPECT_EQ(manager.getProductReplacement("bag"), "cheap");

    Ear failures;
    failures.Listen(*client.PromoSystem(), "PROMO_OFFER_ACITON_FAILURE_B");
    for (const char* key : {"buy", "shop", "nowhere", "web", "app", "close"}) {
        client.PromoSystem()->runPopUpAction(key, "B", nullptr);
        told += ";";
    }
    EXPECT_EQ(told, "buy pack of B;to coinShop;;open u;;;");
    EXPECT_EQ(failures.heard.size(), 2u);
    EXPECT_EQ(client.getNextShowablePopupOfferId(), "");
    EXPECT_EQ(client.getNextShowablePopupOfferIdIsAuto(false), "B");

    manager.reloadSystems();
    Run(1);
    EXPECT_EQ(client.getNextShowablePopupOfferId(), "B");
}

}  // namespace
}  // namespace tessaron::promotionsystem
