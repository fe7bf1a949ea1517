#include "promotions/engine/offers/Assets.h"
#include "tests/promotions/engine/Host.h"

namespace tessaron::promotionsystem {
namespace {

TEST(PromoOffer, RunsFromItsStartDateToItsEndDate) {
    Host host({Offer("A", "'startDate':'@2030-12-31T23:00:00Z','endDate':'@2031-01-02'," + Replaces("bag", "cheap")),
               Offer("H", "'hidePromotionFacebook':true"), Offer("N", "'shouldInstanceOffer':false")});
    EXPECT_EQ(host.State("A"), "NOT_STARTED");
    host.system->SetCurrentTimestamp(At("2031-01-01 00:00:00") + 999);
    EXPECT_EQ(host.Active(), "A");
    EXPECT_EQ(host["A"].lastActivationTimestamp, At("2030-12-31 23:00:00"));
    EXPECT_EQ(host["A"].BadgeRemainingTime(), kDay);
    EXPECT_EQ(host.system->getTopOfferPopUp(), &host["A"]);
    EXPECT_EQ(host.system->getProductReplacement("bag"), "cheap");

    host.SetClock("2031-01-02 00:00:00");
    EXPECT_TRUE(host.system->isOfferKilled("A"));
    EXPECT_EQ(host.Active() + host.system->getProductReplacement("bag"), "");
    EXPECT_FALSE(host.system->getTopOfferPopUp());
    EXPECT_EQ(host.State("H"), "NOT_STARTED");
    EXPECT_FALSE(host.system->getOfferFromId("N"));
}

TEST(PromoOffer, IsInTheRightPhaseAfterAWeekWithTheGameClosed) {
    const std::string daily =
        "'startTrigger':" + When("'hour':12,'minute':0") + ",'badgeEndTrigger':" + After("'hours':2");
    const std::string onAndOff = "'badgeEndTrigger':" + After("'hours':5") + ",'wakeUpTrigger':" + After("'hours':20");
    const std::string unbroken = "'badgeEndTrigger':" + After("'hours':5");
    const std::string weekend = "'startTrigger':" + When("'day':1,'hour':0,'minute':0") +
                                ",'badgeEndTrigger':" + When("'day':5,'hour':0,'minute':0");
    const std::string anewEachDay = "'startDate':'@2030-12-27T09:00:00Z','badgeEndTrigger':" + After("'hours':6") +
                                    ",'wakeUpTrigger':" + On("NEVER") + ",'resetTrigger':" + After("'days':1");
    const struct {
        std::string keys, back;
        double remaining;
    } cases[] = {
        {daily, "2031-01-03 13:30:00", 30 * kMinute},    {daily, "2031-01-03 14:00:00", -1},
        {onAndOff, "2031-01-03 17:00:00", 4 * kHour},    {onAndOff, "2031-01-03 15:00:00", -1},
        {unbroken, "2031-01-03 09:00:00", 2 * kHour},    {weekend, "2031-01-03 09:00:00", 39 * kHour},
        {anewEachDay, "2031-01-03 10:00:00", 5 * kHour}, {anewEachDay, "2031-01-03 16:00:00", -1},
    };
    for (const auto& [keys, back, remaining] : cases) {
        Host closed({Offer("A", keys)}, "2030-12-27 09:00:00"), open({Offer("A", keys)}, "2030-12-27 09:00:00");
        closed.Restart(back);
        while (open.system->CurrentTimestamp() < At(back)) open.Pass(30 * kMinute);
        for (Host* host : {&closed, &open}) {
            EXPECT_EQ((*host)["A"].BadgeRemainingTime(), remaining) << keys << back;
            EXPECT_EQ(host->Active(), remaining > 0 ? "A" : "") << keys << back;
        }
    }
}

TEST(PromoOffer, BeginsWhenThePlayerFirstMeetsIt) {
    const std::string brief = "'badgeEndTrigger':" + After("'minutes':2") + ",'wakeUpTrigger':" + On("NEVER");
    Host host({Offer("A")});
    host.configuration = Offers({Offer("A"), Offer("B", brief)});
    host.Restart("2030-01-18 09:00:00");
    EXPECT_EQ(host["B"].BadgeRemainingTime(), 2 * kMinute);
}

TEST(PromoOffer, ItsPopupReturnsUntilItsTriggerIsUsedUp) {
    Host host(
        {Offer("A", "'popUpTrigger':" + After("'minutes':5,'maxActivations':1") + ",'wakeUpTrigger':" + On("WAKE"))});
    Ear ear;
    ear.Listen(*host.system, "PROMO_OFFER_POP_UP_DISMISSED_A");
    host.Post(host.system->getPopUpInfoForOffer("A")->dismissEvent);
    EXPECT_FALSE(host.system->isOfferPopUpActive("A"));

    host.Pass(5 * kMinute);
    EXPECT_EQ(host.system->getTopOfferPopUp(), &host["A"]);
    EXPECT_TRUE(host.system->getEnqueuedOfferPopUps().empty());  // it has no priority now
    host.system->setOfferPopUpState("A", false);
    host.system->setOfferPopUpState("A", false);
    EXPECT_EQ(host.State("A"), "WAIT_WAKE_UP_TRIGGER");
    EXPECT_EQ(ear.heard.size(), 2u);
}

TEST(PromoOffer, AnActionsOutcomeDecidesWhereItGoes) {
    constexpr auto kSuccess = PROMOTION_ACTION_RETURN_TYPE_SUCCESS, kFailure = PROMOTION_ACTION_RETURN_TYPE_FAILURE,
                   kDelayed = PROMOTION_ACTION_RETURN_TYPE_DELAYED_RESPONSE;
    const std::string succeeded = "PROMO_OFFER_ACTION_SUCCESS_A", failed = "PROMO_OFFER_ACITON_FAILURE_A";
    const struct {
        std::string flag;
        PromotionActionDelegateReturnType answer;
        std::string later, state;
        bool popup;
        TextList heard;
    } cases[] = {
        {"none", kSuccess, "", "ACTIVE", true, {succeeded}},
        {"popUpActionDismissesPopUp", kSuccess, "", "ACTIVE", false, {succeeded}},
        {"popUpActionKillsOffer", kSuccess, "", "KILLED", false, {succeeded}},
        {"popUpActionDeactivatesOffer", kSuccess, "", "WAIT_WAKE_UP_TRIGGER", false, {succeeded}},
        {"popUpActionKillsOffer", kFailure, "PAID", "ACTIVE", true, {failed}},
        {"popUpActionKillsOffer", kDelayed, "REFUSED", "ACTIVE", true, {}},
        {"popUpActionKillsOffer", kDelayed, "PAID", "KILLED", false, {}},
        {"popUpActionDeactivatesOffer", kDelayed, "PAID", "WAIT_WAKE_UP_TRIGGER", false, {}},
    };
    for (const auto& [flag, answer, later, state, popup, heard] : cases) {
        SCOPED_TRACE(flag + later);
        Host host({Offer("A", "'" + flag + "':true,'badgeEndTrigger':" + After("'hours':2") +
                                  ",'wakeUpTrigger':" + After("'hours':1") + "," + Sells("A", ""))});
        Ear ear;
        ear.Listen(*host.system, succeeded);
        ear.Listen(*host.system, failed);
        host.SetClock("2030-01-15 12:30:00");  // in its second round
        host.answer = answer;
        host.Press("A");
        host.Restart("2030-01-15 12:30:00");
        host.Post(later);
        EXPECT_EQ(std::tuple(host.State("A"), host["A"].isPopUpActive(), ear.heard), std::tuple(state, popup, heard));

        if (state != "WAIT_WAKE_UP_TRIGGER") continue;
        host.SetClock("2030-01-15 14:00:00");  // it has slept since the purchase
        EXPECT_EQ(host["A"].lastActivationTimestamp, At("2030-01-15 13:30:00"));
    }

    Host host({Offer("A", Sells("A", ""))});
    host.answer = PROMOTION_ACTION_RETURN_TYPE_NUM;
    EXPECT_THROW(host.Press("A"), PromoError);
}

TEST(PromoOffer, WhatIsKilledStaysKilledAndLeavesNothingBehind) {
    const std::string dismissed = On("PROMO_OFFER_POP_UP_DISMISSED_A"), soon = After("'minutes':1");
    const std::string cases[] = {
        "'killTrigger':" + dismissed + ",'badgeEndTrigger':" + soon,
        "'killTrigger':" + dismissed + ",'resetTrigger':" + soon,
        "'killTrigger':" + soon + ",'badgeEndTrigger':" + dismissed,
        "'killTrigger':" + When("'hour':9,'minute':0"),  // in the moment of its start
        "'killTrigger':" + soon +
            ",'activatePopUpOnOfferActivation':false,'popUpTrigger':" + After("'seconds':1,'maxActivations':1"),
    };
    for (const std::string& keys : cases) {
        Host host({Offer("A", keys + "," + Replaces("bag", "cheap"))});
        host.Pass(kSecond);
        host.Pass(kMinute);
        EXPECT_EQ(host.State("A") + host.Active() + host.system->getProductReplacement("bag"), "KILLED") << keys;
        EXPECT_FALSE(host.system->getTopOfferPopUp()) << keys;
    }
}

TEST(PromoOffer, AnInterruptWithdrawsOnlyItsOwnChanges) {
    const std::string pausable = "'storeChanges':[{'activateProduct':'p'}],'interruptTrigger':" + On("PAUSE") +
                                 ",'resumeTrigger':" + On("RESUME");
    Host host({Offer("A", "'storeChanges':[{'activateProduct':'p'}],'killTrigger':" + On("END")),
               Offer("B", pausable + ",'startTrigger':" + On("GO"))});
    host.Post("PAUSE");
    EXPECT_TRUE(host.system->isProductActivated("p"));

    for (const char* event : {"RESUME", "GO", "END", "PAUSE"}) host.Post(event);
    host.Restart("2030-01-15 10:00:00");
    EXPECT_EQ(host.State("B") + host.Active(), "ACTIVE");
    EXPECT_FALSE(host.system->isProductActivated("p"));
    host.Post("RESUME");
    EXPECT_EQ(host.Active(), "B");
    EXPECT_TRUE(host.system->isProductActivated("p"));
}

TEST(PromoOffer, TimesItsNotifications) {
    const std::string notices =
        ",'beforeBeginNotification':{'beforeBeginNotificationTime':{'months':1}},"
        "'activeNotification':{'activeNotificationTime':{'hours':1}},'beforeEndNotification':{'deltaTime':300000}";
    Host host({Offer("A", "'startDate':'@2030-03-01','endDate':'@2030-03-03','startTrigger':" + After("'days':1") +
                              ",'badgeEndTrigger':" + After("'weeks':1") + notices),
               Offer("B", "'endDate':'@2031-01-01','badgeEndTrigger':" + On("END"))},
              "2030-01-01 00:00:00");
    PromotionOffer& offer = host["A"];
    auto delays = [&] {
        return std::tuple(offer.getDeltaToDisplayCloseToBeginNotification(),
                          offer.getDeltaToDisplayActiveNotification(), offer.getDeltaToDisplayCloseToEndNotification());
    };
    EXPECT_EQ(delays(), std::tuple(29 * kDay, 60 * kDay + kHour, -1));
    host.SetClock("2030-03-01 12:00:00");
    EXPECT_EQ(delays(), std::tuple(-1, 13 * kHour, -1));
    EXPECT_TRUE(host.system->isOfferCloseToBegin("A"));
    host.SetClock("2030-03-02 23:50:00");
    EXPECT_EQ(delays(), std::tuple(-1, -22 * kHour - 50 * kMinute, 5 * kMinute));
    EXPECT_FALSE(host.system->isOfferCloseToEnd("A"));
    host.Pass(5 * kMinute);
    EXPECT_TRUE(host.system->isOfferCloseToEnd("A"));
    EXPECT_EQ(host.system->getRemainingBadgeTimeForOffer("B"), -1);
}

TEST(PromotionSystem, OrdersActiveOffers) {
    Host host({Offer("e"), Offer("d"), Offer("c", "'startTrigger':" + On("GO")),
               Offer("b", "'badgePriority':1,'endDate':'@2030-03-01'"),
               Offer("a", "'badgePriority':1,'endDate':'@2030-02-01'")});
    host.Pass(kHour);
    host.Post("GO");
    EXPECT_EQ(host.Active(), "abcde");
    EXPECT_EQ(host.system->getEnqueuedOfferPopUps(), host.system->getActiveOffers());
}

TEST(PromotionSystem, TheLatestStoreChangeHolds) {
    Host host(
        {Offer("A", "'storeChanges':[{'activateProduct':'p','replaceProduct':{'deactivate':'bag','activate':'x'}}]"),
         Offer("B",
               "'storeChanges':[{'deactivateProduct':'p','replaceProduct':{'deactivate':'bag','activate':'y'}},"
               "{'replaceProduct':{'deactivate':'ball'}}]")});
    PromotionSystem& system = *host.system;
    EXPECT_EQ(system.getProductReplacements(), (ByName<std::string>{{"bag", "y"}}));
    EXPECT_EQ(system.getReplacedProduct("x"), "bag");
    EXPECT_EQ(system.getDeactivatedProducts(), TextList{"p"});
    host["B"].kill();
    EXPECT_EQ(system.getProductReplacement("bag"), "x");
    EXPECT_TRUE(system.isProductActivated("p"));

    system.reset();
    EXPECT_FALSE(system.isProductActivated("p") || system.isProductDeactivated("p"));
    host.SetClock("2030-01-16 09:00:00");
    EXPECT_EQ(system.getProductReplacement("bag"), "y");
}

TEST(PromotionSystem, TellsItsObserverAndTakesNewOffers) {
    struct Observer : IPromotionSystemDelegate {
        std::string told;
        void offerWasActivated(const std::string& id) override { told += " +" + id; }
        void offerWasDeactivated(const std::string& id) override { told += " -" + id; }
        void offerPopUpAddedToQueue(const std::string& id) override { told += " show" + id; }
        void offerPopUpRemovedFromQueue(const std::string& id) override { told += " hide" + id; }
    } observer;
    Host host({Offer("A", "'startTrigger':" + On("GO") + ",'killTrigger':" + On("END")),
               Offer("B", "'startTrigger':" + On("LATER"))});
    host.system->SetDelegate(&observer);
    host.system->activateOffer("A");
    host.system->showOfferPopUp(&host["A"], false);
    host.Post("END");
    EXPECT_EQ(observer.told, " +A showA -A hideA");

    EXPECT_FALSE(host.system->loadOffersConfiguration({}));
    EXPECT_TRUE(host.system->loadOffersConfiguration(*Utils::convertPlist(Offers({Offer("C")}))));
    host.SetClock("2030-01-16 09:00:00");
    host.Post("LATER");
    EXPECT_EQ(host.Active(), "C");
}

TEST(PromotionSystem, IsInitialisedAgainOnlyUnderAnotherSaveKey) {
    Host host({Offer("A", "'endDate':'@2031-02-03'")});
    const auto more = Utils::convertPlist(Offers({Offer("B")}));
    host.system->initWithOffersConfiguration(more, &host, &host, "another player");
    EXPECT_EQ(host.system->getOffers().size(), 1u);

    host.system->SetCurrentSaveDataKey("another key");
    host.system->initWithOffersConfiguration(more, &host, &host, "another player");
    host.SetClock("2030-01-16 09:00:00");
    EXPECT_EQ(host.Active(), "BA");
    EXPECT_EQ(host["A"].toString(), "A - start: none   end: 2031-02-03 00:00:00");
}

}  // namespace
}  // namespace tessaron::promotionsystem
