// Saved states, and what happens when they or the configuration are broken.
#include "tests/promotions/engine/Host.h"

namespace tessaron::promotionsystem {
namespace {

const std::string kBought = Offer("Bought", "'popUpActionKillsOffer':true," + Sells("Bought", ""));
const std::string kRunning =
    Offer("Running", "'badgeEndTrigger':" + After("'days':2") + "," + Replaces("bag", "cheap"));
const std::string kWaiting = Offer("Waiting", "'startTrigger':" + On("GO"));

class PromoDamage : public testing::Test {
protected:
    PromoDamage() { host.Press("Bought"); }

    void ExpectAllIsWell() {
        EXPECT_EQ(host.State("Bought"), "KILLED");
        EXPECT_EQ(host["Running"].BadgeRemainingTime(), kDay);
        EXPECT_EQ(host.system->getProductReplacement("bag"), "cheap");
        host.Post("GO");
        EXPECT_TRUE(host.system->isOfferActive("Running") && host.system->isOfferActive("Waiting"));
    }

    Host host{{kBought, kRunning, kWaiting}};
    const std::string nextDay = "2030-01-16 09:00:00";
    engine::LogCapture log;
};

TEST_F(PromoDamage, ASoundStateIsSavedOnlyWhenItChangesAndComesBackWhole) {
    int saves = host.saves;
    host.Pass(kMinute);
    host.Post("NOBODY_WAITS");
    EXPECT_EQ(host.saves, saves);

    Value state;
    ASSERT_TRUE(engine::ParseJson(host.saved, state));
    EXPECT_EQ(state["OfferPopUpQueueState"], Value(ValueList{"Running"}));
    EXPECT_EQ(state["offersState"]["Bought"]["promotionOfferState"], Value(4));
    host.Restart(nextDay);
    EXPECT_EQ(host.system->getEnqueuedOfferPopUps(), OfferList{&host["Running"]});
    ExpectAllIsWell();
    EXPECT_EQ(Warnings(log), 0u);
}

TEST_F(PromoDamage, ABrokenOfferCostsALine) {
    const std::string saved = host.saved;
    const std::string broken[] = {
        "{'uniqueId':'Nameless'}",
        "7",
        Offer("X", "'killTrigger':{'triggerType':'JUSKPromoWaitForGodot'}"),
        Offer("X", "'startTrigger':" + Trigger("Event", "'activationEvent':{'events':[[]]}")),
        Offer("X", "'startTrigger':" + On("GO", "'onActivationEvents':['GO','GO']")),
    };
    for (const std::string& offer : broken) {
        SCOPED_TRACE(offer);
        size_t before = Warnings(log);
        host.saved = saved;
        host.configuration = Offers({offer, kBought, kRunning, kWaiting});
        host.Restart(nextDay);
        ExpectAllIsWell();
        EXPECT_GT(Warnings(log), before);
        EXPECT_LE(Warnings(log), before + 2);
    }
}

TEST_F(PromoDamage, AnOfferThatWasBrokenForAWhileIsStillBought) {
    std::string sound = std::exchange(host.configuration, Offers({"{'uniqueId':'Bought'}", kRunning, kWaiting}));
    host.Restart(nextDay);
    host.system->saveData();
    host.configuration = sound;
    host.Restart(nextDay);
    ExpectAllIsWell();
}

TEST_F(PromoDamage, OffersThatRaceThroughTimeDoNotHangAFrame) {
    host.configuration = Offers({Offer("X", "'startDate':'@1970-01-02','badgeEndTrigger':" + After("'seconds':1")),
                                 Offer("Y", "'startDate':'@1970-01-02','interruptTrigger':" +
                                                After("'seconds':1,'allowTriggerMoreThanOnceOnUpdate':true")),
                                 Offer("Z",
                                       "'badgeEndTrigger':{'resetOnDisable':true,'parameters':{},"
                                       "'triggerType':'JUSKPromoWaitForTimeTrigger'}"),
                                 kBought, kRunning, kWaiting});
    host.Restart(nextDay);
    ExpectAllIsWell();
}

TEST_F(PromoDamage, NewTriggersTakeOverWhereTheOffersStand) {
    const std::string nested = Trigger("NestedTriggers", "'activationTriggers':[" + On("NEW") + "]");
    host.configuration =
        Offers({Offer("Bought", "'startTrigger':" + nested), Offer("Waiting", "'startTrigger':" + After("'days':2")),
                Offer("Running", "'killTrigger':" + nested +
                                     ",'badgeEndTrigger':" + After("'days':3,'resetEvent':{'events':[['R']]}"))});
    host.Restart(nextDay);
    EXPECT_EQ(host.Active(), "Running");
    EXPECT_EQ(host["Running"].BadgeRemainingTime(), 2 * kDay);
    host.Post("NEW");
    host.Pass(kDay);
    EXPECT_EQ(host.State("Bought") + host.State("Running") + host.Active(), "KILLEDKILLEDWaiting");
}

TEST_F(PromoDamage, OnlyWhatCannotBeReadIsLost) {
    const std::string saved = host.saved;
    auto with = [&](const std::string& key, const std::string& value) {
        return engine::Replace(saved, "\"" + key + "\":", "\"" + key + "\":" + value + ",\"old\":");
    };
    const std::string damaged[] = {
        saved.substr(0, saved.size() - 20),
        saved.substr(0, saved.find("\"Waiting\"") + 30),
        "\x01" + saved.substr(10),
        with("activeOffersState", "7"),
        with("startTriggerState", "[]"),
        with("popUpDismissedTriggerState", "{\"enabledState\":3}"),
        with("Waiting", "{\"promotionOfferState\":9}"),
        with("Bought_action", "false"),
        engine::Replace(saved, "{\"currentTimestampState\":", "{\"currentTimestampState\":\"x\",\"old\":"),
    };
    for (const std::string& text : damaged) {
        SCOPED_TRACE(text);
        size_t before = Warnings(log);
        host.saved = text;
        host.Restart(nextDay);
        EXPECT_GT(Warnings(log), before);
        host.Restart(nextDay);
        ExpectAllIsWell();
    }
}

TEST_F(PromoDamage, AStateWithNothingInItStartsTheOffersToday) {
    for (const char* text : {"rubbish", "null", "[]", "{}"}) {
        host.saved = text;
        host.Restart(nextDay);
        EXPECT_EQ(host["Running"].lastActivationTimestamp, At(nextDay)) << text;
    }
}

// Replaces one value of the configuration or the state by anything: nothing may throw, hang or change other offers.
TEST_F(PromoDamage, NoSingleValueBreaksTheSystem) {
    const std::string rich = Offer(
        "X", "'startDate':'@2030-01-14','startTrigger':" + When("'hour':8,'minute':0") +
                 ",'badgeEndTrigger':" + After("'days':3") + ",'killTrigger':" +
                 Trigger("SequencedNestedTriggers", "'activationTriggers':[" + On("A") + "," + On("GO") + "]") +
                 ",'popUpTrigger':" + On("A", "'count':2,'resetEvent':{'events':[['GO']]}") + "," + Sells("X", ""));
    const ValueList wild = {Value(), -1, 1e300, INT64_MIN, "", true, ValueList{Value()}, ValueMap{{"dataAccess", 1}}};
    std::function<void(const Value&, const std::function<void(const Value&)>&)> vary = [&](auto& value, auto& run) {
        for (const Value& other : wild) run(other);
        for (size_t i = 0; i < value.List().size(); ++i)
            vary(value.List()[i], [&](const Value& part) {
                ValueList list = value.List();
                list[i] = part;
                run(list);
            });
        for (const auto& entry : value.Object())
            vary(entry.second, [&](const Value& part) {
                ValueMap record = value.Object();
                record.Set(entry.first, part);
                run(record);
            });
    };
    host.configuration = Offers({rich, kBought});
    host.Restart(nextDay);
    const Value state = host.system->getState(), offer = Configured(rich), bought = Configured(kBought);
    auto play = [&](const Value& configured, const Value& saved) {
        ValueMap offers{{"X", saved}, {"Bought", state["offersState"]["Bought"]}};
        host.saved = Value(ValueMap{{"offersState", offers}}).WriteCompact();
        host.system = std::make_unique<PromotionSystem>();
        host.system->initWithOffersConfiguration(ValueList{configured, bought}, &host, &host, "");
        host.system->SetCurrentTimestamp(At(nextDay) + kDay);
        host.Press("X");
        for (const char* event : {"A", "GO"}) host.system->postEvent(event, {});
        EXPECT_EQ(host.State("Bought"), "KILLED");
    };
    vary(offer, [&](const Value& varied) { play(varied, state["offersState"]["X"]); });
    vary(state["offersState"]["X"], [&](const Value& varied) { play(offer, varied); });
}

}  // namespace
}  // namespace tessaron::promotionsystem
