#include "engine/scene/World.h"
#include "promotions/engine/triggers/CSTimer.h"
#include "promotions/engine/triggers/PromotionFactory.h"
#include "promotions/engine/triggers/TimeValues.h"
#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"
#include "tests/promotions/engine/Host.h"

namespace tessaron::promotionsystem {
namespace {

// An enabled trigger, and the moments for which it has fired.
struct Watched {
    PromotionSystem system;
    std::shared_ptr<TriggerEventVO> trigger;
    std::vector<double> fired;

    explicit Watched(const std::string& json) : trigger(PromotionFactory::createTrigger(&system, Configured(json))) {
        trigger->S_TriggerActivated.connect([this](const std::string&) {
            auto* timed = dynamic_cast<WaitForTimeBaseTrigger*>(trigger.get());
            fired.push_back(timed ? timed->lastActivationTimestamp : kNoTime);
        });
        trigger->SetEnabled(true);
    }
};

std::vector<double> Moments(const TextList& texts) {
    std::vector<double> moments;
    for (const std::string& text : texts) moments.push_back(At(text));
    return moments;
}

TEST(PromoDates, FindsAPatternsNextMoment) {
    const std::array<const char*, 3> cases[] = {
        {"", "2030-01-15 10:20:01", "2030-01-15 10:21:00"},
        {"'second':30", "2030-12-31 23:59:40", "2031-01-01 00:00:30"},
        {"'minute':15", "2030-01-15 10:10:00", "2030-01-15 10:15:00"},
        {"'minute':15", "2030-04-30 23:20:00", "2030-05-01 00:15:00"},
        {"'hour':10", "2030-01-15 09:50:00", "2030-01-15 10:50:00"},
        {"'hour':12,'minute':0", "2030-01-15 12:00:00", "2030-01-15 12:00:00"},
        {"'hour':12,'minute':0", "2030-02-28 12:00:01", "2030-03-01 12:00:00"},
        {"'hour':12,'minute':0", "2032-02-28 12:00:01", "2032-02-29 12:00:00"},
        {"'hour':12,'minute':0", "2100-02-28 12:00:01", "2100-03-01 12:00:00"},
        {"'day':5,'hour':0,'minute':0", "2030-12-06 00:00:00", "2031-01-05 00:00:00"},
        {"'day':31,'hour':0,'minute':0", "2030-04-05 08:00:00", "2030-05-01 00:00:00"},
        {"'month':3,'day':1,'hour':0,'minute':0", "2030-05-10 08:00:00", "2031-03-01 00:00:00"},
        {"'month':2,'day':29", "2030-01-10 08:00:00", "never"},
        {"'month':2,'day':29,'hour':0,'minute':0", "2031-03-10 08:00:00", "2032-02-29 00:00:00"},
        {"'year':2030,'month':1,'day':15,'hour':9,'minute':0", "2029-06-20 00:00:00", "2030-01-15 09:00:00"},
        {"'year':2030,'month':1,'day':15,'hour':9,'minute':0", "2030-01-15 09:01:00", "never"},
        {"'year':2030,'day':5,'hour':0,'minute':0", "2030-12-06 00:00:00", "never"},
        {"'hour':10", "2030-01-15 10:59:01", "never"},
        {"'second':61", "2030-01-15 10:00:00", "never"},
        {"'year':2147483647,'month':2147483647,'day':-4", "2030-01-15 10:00:00", "never"},
    };
    for (auto [pattern, from, expected] : cases) {
        auto date = PromoVO::Make<DateVO>(nullptr, Configured(engine::Str("{", pattern, "}")));
        EXPECT_EQ(DateUtils::getNextDateForParams(At(from), *date), At(expected)) << pattern << " from " << from;
    }
}

TEST(PromoTriggers, TimeTriggersFireForTheirMoments) {
    const std::string twiceADay =
        "'maxActivations':1,'activationDates':[{'hour':18,'minute':0},{'hour':12,'minute':0}]";
    const struct {
        std::string trigger;
        TextList steps, fired;
    } cases[] = {
        {After("'hours':1"),
         {"2030-12-31 23:00:30", "2031-01-01 00:00:29", "2031-01-01 00:00:31"},
         {"2031-01-01 00:00:30"}},
        {After("'hours':1"),  // missed periods, one at each step
         {"2030-01-15 10:00:00", "2030-01-15 13:30:00", "2030-01-15 13:30:00"},
         {"2030-01-15 11:00:00", "2030-01-15 12:00:00"}},
        {After("'hours':1,'allowTriggerMoreThanOnceOnUpdate':true,'maxActivations':2"),
         {"2030-01-15 10:00:00", "2030-01-15 13:30:00"},
         {"2030-01-15 11:00:00", "2030-01-15 12:00:00"}},
        {After("'months':1,'weeks':1,'days':1,'minutes':1,'seconds':1"),
         {"2030-02-01 00:00:00", "2030-04-01 00:00:00"},
         {"2030-03-12 00:01:01"}},
        {After("'years':100"),
         {"2030-01-01 00:00:00", "2129-12-07 00:00:00", "2130-01-01 00:00:00"},
         {"2129-12-08 00:00:00"}},
        {After(""), {"2030-01-15 10:00:00", "2031-01-15 10:00:00"}, {}},
        {When("'hour':12,'minute':0"),  // the clock is set back in between
         {"2030-01-15 11:00:00", "2030-01-15 12:00:00", "2030-01-15 11:00:00", "2030-01-15 12:00:01"},
         {"2030-01-15 12:00:00"}},
        {When("'hour':12,'minute':0"),  // the game is closed in the very second
         {"2030-01-15 12:00:00", "2030-01-16 15:00:00"},
         {"2030-01-15 12:00:00", "2030-01-16 12:00:00"}},
        {When("'hour':12,'minute':0,'maxActivations':1"),
         {"2030-01-15 11:00:00", "2030-01-15 13:00:00", "2030-01-16 13:00:00"},
         {"2030-01-15 12:00:00"}},
        {When("'year':2029"), {"2030-01-15 11:00:00", "2031-01-15 11:00:00"}, {}},
        {Trigger("MultiTime", twiceADay),
         {"2030-01-31 11:00:00", "2030-01-31 19:00:00", "2030-02-01 12:00:00", "2030-02-01 18:00:00"},
         {"2030-01-31 12:00:00", "2030-02-01 12:00:00", "2030-02-01 18:00:00"}},
        {Trigger("NestedTriggers", "'activationTriggers':[" + After("'seconds':1") + "]"),
         {"2030-01-15 10:00:00", "2030-01-15 11:00:00"},
         {}},
    };
    for (const auto& [trigger, steps, fired] : cases) {
        Watched watched(trigger);
        for (double time : Moments(steps)) watched.trigger->SetCurrentTimestamp(time);
        EXPECT_EQ(watched.fired, Moments(fired)) << trigger;
    }
}

TEST(PromoTriggers, AMonthlyPatternFiresTwelveTimesAYear) {
    Watched watched(When("'day':28,'hour':23,'minute':59,'second':59"));
    for (double t = At("2031-07-01 00:00:00"); t < At("2032-07-01 00:00:00"); t += 7 * kHour)
        watched.trigger->SetCurrentTimestamp(t);
    ASSERT_EQ(watched.fired.size(), 12u);
    EXPECT_EQ(watched.fired[7], At("2032-02-28 23:59:59"));
}

TEST(PromoTriggers, AResetTriggerFiresForItsMomentAgainButNotWhileItTellsOfIt) {
    Watched watched(When("'hour':12,'minute':0"));
    const double noon = At("2030-01-15 12:00:00");
    auto waitAnew = [&] {
        watched.trigger->reset();
        watched.trigger->SetCurrentTimestamp(noon);
    };
    watched.trigger->S_TriggerActivated.connect([&](auto&) { waitAnew(); });
    waitAnew();
    EXPECT_EQ(watched.fired.size(), 1u);
    waitAnew();
    EXPECT_EQ(watched.fired.size(), 2u);
}

TEST(PromoTriggers, EventTriggersFireAtTheRightEvent) {
    auto condition = [](const char* key, const char* event) {
        return engine::Str("'", key, "':{'events':[['", event, "']]}");
    };
    const std::string both = "'activationEvent':{'events':[['A'],['','B']]";
    const std::string children = "'activationTriggers':[" + On("A") + ",{}," + On("B") + "," + On("C") + "]";
    // Each letter is an event; a ! marks where the trigger fires.
    const std::pair<std::string, std::string> cases[] = {
        {On("A"), "A!XA!"},
        {On("A", "'count':3"), "AAA!A!"},
        {On("A", "'maxActivations':2," + condition("resetEvent", "R")), "A!A!ARA!"},
        {On("A", "'count':2," + condition("resetEvent", "R")), "ARAA!"},
        {On("A", condition("disableEvent", "D") + "," + condition("enableEvent", "E")), "A!DAEA"},
        {Trigger("Event", both + "}"), "AAB!BA!"},
        {Trigger("Event", both + ",'activateOnFirstEvent':true}"), "A!B!"},
        {Trigger("Event", ""), "A"},
        {Trigger("SequencedNestedTriggers", children), "ABC!ACBCBABAC!"},
        {Trigger("SequencedNestedTriggers", children + ",'activateOnFirstTrigger':true"), "C!A!"},
        {Trigger("NestedTriggers", children), "CAB!AABC!"},
        {Trigger("NestedTriggers", "'activationTriggers':[" + On("A", "'maxActivations':1") + "]"), "A!A"},
        {Trigger("NestedTriggers", ""), "A"},
    };
    for (const auto& [trigger, story] : cases) {
        Watched watched(trigger);
        std::string told;
        for (char event : engine::Replace(story, "!", "")) {
            watched.system.postEvent({event}, {});
            told += event + std::string(std::exchange(watched.fired, {}).size(), '!');
        }
        EXPECT_EQ(told, story) << trigger;
    }
}

TEST(PromoTriggers, FollowUpEventsComeBeforeTheOwnerHears) {
    Watched watched(
        Trigger("Event", "'activationEvent':{'events':[['MATCH','','WON']]},'onActivationEvents':['X','Y']"));
    Ear ear;
    ear.Listen(watched.system, "Y");
    ear.Listen(watched.system, "X");
    watched.trigger->S_TriggerActivated.connect([&](auto&) { ear.heard.push_back("owner"); });
    watched.system.postEvent("MATCH__WON", {});
    EXPECT_EQ(ear.heard, (TextList{"X", "Y", "owner"}));
}

TEST(PromoEvents, CallbacksComeOnceAndMayRemoveEachOther) {
    struct Remover {
        PromoEventDispatcher& dispatcher;
        const void* victim;
        void Hear(const PromoEvent&) {
            dispatcher.unregisterObserverForAllEvents(victim);
            dispatcher.unregisterForEvent("E", EventCallback::Of<&Remover::Hear>(this));
        }
    };
    PromoEventDispatcher dispatcher;
    Ear removed, kept;
    Remover remover{dispatcher, &removed};
    dispatcher.registerForEvent("E", &remover, EventCallback::Of<&Remover::Hear>(&remover));
    for (Ear* ear : {&removed, &kept, &kept}) dispatcher.registerForEvent("E", ear, EventCallback::Of<&Ear::Hear>(ear));
    dispatcher.postEvent("E", {});
    EXPECT_EQ(removed.heard.size(), 0u);
    EXPECT_EQ(kept.heard.size(), 1u);
}

TEST(PromoTimer, TicksInTheFrameUntilItEnds) {
    engine::TestWorld world;
    int ticks = 0, once = 0;
    auto timer = std::make_unique<CSTimer>(1000);
    timer->setRun([&] {
        if (++ticks == 3) timer = nullptr;
    });
    CSTimer::delay([&] { ++once; }, 500);
    CSTimer::delay([&] { ++once; }, 60'000);  // ends with the world
    world.Run(2.5);
    EXPECT_EQ(ticks, 2);
    world.Run(3);
    EXPECT_EQ(std::pair(ticks, once), std::pair(3, 1));
    EXPECT_EQ(CSTimer::measure([] { return 7; }), 7);
}

}  // namespace
}  // namespace tessaron::promotionsystem
