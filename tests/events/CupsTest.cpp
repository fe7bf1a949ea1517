// Cup events in the running game: their prizes, phases and packages, and how screens show them.
#include "app/settings/GameFeatureFlags.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Content.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "events/entry/SpecialEventActivable.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/ISpecialEventStateListener.h"
#include "events/progress/SpecialEventCupPrizeInfo.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/SpecialEventVipReward.h"
#include "events/vip/VipTournamentHandler.h"
#include "events/VisibleEventState.h"
#include "net/ServerConnection.h"
#include "protocol/cup_event_status_data.h"
#include "tests/support/EventTables.h"
#include "tests/support/GameTest.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"

using namespace engine;
using Status = vazizo::cup_event_status_data;
using RewardType = SpecialEventReward::Type;

namespace {

// Event 1 has four stages, of which the second and the last have prizes. Event 2 ends at the same time for everybody.
constexpr const char* kTables = R"({
    "cupEventsList": [{"id": 1, "numberOfLifes": 3, "assetBundlePackageName": "one", "extraDataPackageName": "extra",
                       "cupTypeName": "classic", "nameId": "spring_cup", "enterPopupDescription": "spring_cup_description"},
                      {"id": 2, "hasFixedLength": 1, "assetBundlePackageName": "one", "cupTypeName": "classic"},
                      {"id": 3, "extraDataPackageName": "orphan"},
                      {"id": 4, "vipId": "pass"},
                      {"id": 5, "vipId": "pass", "startDate": 36900},
                      {"id": 6, "vipId": "pass", "startDate": 49000},
                      {"id": 7, "vipId": "unlisted"}],
    "vipPassList": [{"vipId": "pass", "vipProduct": 15001, "groupId": "spring"}],
    "cupEventsListSpecial": [],
    "cupEventsStagesList": [{"chapterId": 1, "id": 11, "position": 0, "rewardId": "small"},
                            {"chapterId": 1, "id": 12, "position": 1, "cup": "bronze", "rewardId": "small"},
                            {"chapterId": 1, "id": 13, "position": 2},
                            {"chapterId": 1, "id": 14, "position": 3, "prizeId": "p", "rewardId": "large"},
                            {"chapterId": 4, "id": 41, "position": 0, "prizeId": "p", "vipRewardId": "vip"},
                            {"chapterId": 6, "id": 61, "position": 0, "prizeId": "p", "vipRewardId": "endless"}],
    "cupEventsCupTypes": [{"cupTypeName": "classic", "assetBundlePackageName": "cups"}],
    "cupEventsStagePrizes": [
        {"rewardId": "small", "toLevel": 99, "toAttempt": 9, "coins": 1},
        {"rewardId": "small", "prizeId": "a", "fromLevel": 10, "toLevel": 10, "coins": 50, "commonCards": 2},
        {"rewardId": "small", "prizeId": "b", "toLevel": 99, "toAttempt": 1, "cash": 3, "extraItemId": 7, "extraItemQuantity": 2},
        {"rewardId": "large", "prizeId": "c", "toLevel": 99},
        {"rewardId": "vip", "prizeId": "d", "toLevel": 99, "cash": 5},
        {"rewardId": "vip", "prizeId": "e", "toLevel": 99, "fromAttempt": 1, "toAttempt": 1, "coins": 9},
        {"rewardId": "endless", "prizeId": "f", "toLevel": 99, "toAttempt": 2000000000, "coins": 1}],
    "cupEventsNotices": [{"eventId": 1, "titleId": "spring_cup", "descriptionId": "special_event_notice_ending",
                          "timeAnchor": "BeforeEnd", "timeQuantity": 600}]})";

struct Listener : ISpecialEventStateListener {
    std::function<void()> onLoaded;
    void OnEventRamDataLoaded(int, std::shared_ptr<SpecialEventDataSO>) override { onLoaded(); }
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO>) override { onLoaded(); }
};

class Cups : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Json plain;
        ASSERT_TRUE(ParseJson(kTables, plain));
        JsonObject sections;
        for (const auto& [name, rows] : plain.Object()) {
            JsonList entries;
            for (const Json& row : rows.List()) {
                JsonObject entry;
                for (const auto& [key, value] : row.Object()) entry.Set(key, JsonObject{{"_value", value}});
                entries.push_back(entry);
            }
            sections.Set(name, entries);
        }
        ConfigureEvents(sections);
    }

    static SpecialEventsManager& Events() { return *SpecialEventsManager::Get(); }
    static Status Running(int eventId = 1) {
        Status status;
        status.current_chapter_id = eventId;
        status.current_stage_id = 11;
        status.secs_to_coming_soon = status.secs_to_start = -1;
        status.secs_to_ui_end = status.secs_to_end_session = 1000;
        status.secs_to_end = status.secs_to_last_continue = 2000;
        status.attempt_count = 1;
        return status;
    }
    static ActiveEventState& Begin(const Status& status) {
        Events().SetActiveEvent(status);
        return *Events().GetActiveEvent(true);
    }
    static std::string TextOf(const SpecialEventPrize& prize) {
        std::string text;
        for (const SpecialEventReward& reward : prize.value_or(SpecialEventRewards())) text += reward.ToString() + " ";
        return prize ? text : "none";
    }
    template <class Widget>
    static Widget& Make(std::string_view name) {
        return *World::Clone(*Content::Template(name), &Screen("MainPage"))->Get<Widget>();
    }
};

}  // namespace

TEST_F(Cups, AStagePaysByTheFirstRowThatFitsLevelAndAttempt) {
    const auto event = Events().GetEvent(1);
    const SpecialEventStageDescription& stage = *event->GetStageById(12);
    EXPECT_EQ(TextOf(stage.GetRewards(0, 0)), "Coins x50 (8000) Common x1 (0) Common x1 (0) ");
    EXPECT_EQ(TextOf(stage.GetRewards(0, 11)), "Cash x3 (8001) ExtraItem x2 (7) ");
    EXPECT_EQ(TextOf(stage.GetRewards(2, 11)), "none");
    EXPECT_FALSE(event->GetStageByPosition(0)->HasAnyPrize(0, 10));  // a table, but neither cup nor prize
    EXPECT_TRUE(event->GetStageByPosition(3)->HasAnyPrize(0, 10));   // an empty prize is one
    EXPECT_EQ(event->GetStageById(0), nullptr);
    EXPECT_EQ(event->GetStageById(99)->stagePosition, 4);
}

TEST_F(Cups, CountersBelongToPrizeStagesAndTheCupComesOnce) {
    Status status = Running();
    status.winnings_count = {0, 5};
    ActiveEventState& state = Begin(status);
    std::vector<int> counters;
    for (int position = -1; position <= 4; ++position)
        counters.push_back(state.GetCounterForStagePosition(position, false));
    EXPECT_EQ(counters, (std::vector{-1, -1, 0, -1, 5, -1}));

    status.current_stage_id = 13;
    status.winnings_count = {1};
    for (int twice = 0; twice < 2; ++twice) Events().UpdateActiveEvent(status);
    EXPECT_TRUE(state.ShouldShowProgress());
    EXPECT_TRUE(state.ShouldReceiveCup(1, true));
    EXPECT_FALSE(state.ShouldReceiveCup(1, false));
    EXPECT_TRUE(state.StageHasAnyPrize(1, false));
    EXPECT_EQ(state.GetCounterForStagePosition(3, false), 0);

    status.max_stage_id = 13;
    Events().UpdateActiveEvent(status);
    EXPECT_FALSE(state.StageHasAnyPrize(1, false));
}

TEST_F(Cups, PhasesFollowFromTheCountdowns) {
    const struct {
        int event, announced, start, uiEnd, entryEnd;
        bool playing;
        const char* phases;
    } cases[] = {{1, 5, 9, 99, 99, false, ""},
                 {1, -1, 0, 99, 99, false, "visible soon"},
                 {1, -1, -1, 0, 99, false, "visible on"},
                 {1, -1, -1, 0, 0, false, ""},
                 {1, -1, -1, 0, 0, true, "visible on last"},
                 {2, -1, -1, 0, 99, true, "visible ended"},
                 {2, -1, -1, 0, 0, true, ""}};
    for (const auto& given : cases) {
        Status status = Running(given.event);
        status.secs_to_coming_soon = given.announced;
        status.secs_to_start = given.start;
        status.secs_to_ui_end = given.uiEnd;
        status.secs_to_end_session = given.entryEnd;
        status.is_playing = given.playing;
        const ActiveEventState& state = Begin(status);
        EXPECT_EQ(Str(Events().HasActiveEvent() ? "visible" : "", state.IsInComingSoonState() ? " soon" : "",
                      state.IsInOngoingState(true) ? " on" : "", state.IsInLastChanceState() ? " last" : "",
                      state.IsInUIEndedState() ? " ended" : ""),
                  given.phases)
            << "case " << &given - cases;
    }
}

TEST_F(Cups, TheEndOfEntryAsksTheServerUnlessARunGoesOn) {
    for (const bool playing : {true, false}) {
        Status status = Running();
        status.secs_to_end_session = 1;
        status.is_playing = playing;
        ActiveEventState& state = Begin(status);
        int updates = 0;
        state.OnEventStateUpdated.Add([&](ActiveEventState*) { ++updates; });
        for (int i = 0; i < 3; ++i) state.UpdateTimers(1.2f);
        EXPECT_EQ(updates, playing ? 1 : 0);
        EXPECT_EQ(Events().pendingActiveEvent.get(), playing ? nullptr : &state);
        EXPECT_FLOAT_EQ(state.secsToStart, -1);
    }
}

TEST_F(Cups, AStatusOfAnotherEventEndsTheOneBefore) {
    bool hasEnded = false;
    Begin(Running()).OnEventEnd.Add([&](ActiveEventState*) { hasEnded = true; });
    const Status other = Running(2);
    ServerConnection::Instance()->OnSpecialEventUpdate(&other);
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(Events().ActiveDescription()->id, 2);
}

TEST_F(Cups, AWonCupStaysForThreeSessionsAndALostRunIsOfferedOnce) {
    Status status = Running();
    status.lives = 1;
    Begin(status);
    Events().SaveRemainingLifes();
    status.lives = 0;
    Events().UpdateActiveEvent(status);
    EXPECT_TRUE(Events().ShouldShowRetryPopup());
    EXPECT_FALSE(Events().ShouldShowRetryPopup());

    Events().SetSessionsFromLastCupWinning(9);
    status.current_stage_id = 15;
    Events().UpdateActiveEvent(status);
    EXPECT_EQ(Events().GetSessionsFromLastCupWinning(), 0);
    for (const int sessions : {3, 4}) {
        Events().SetSessionsFromLastCupWinning(sessions);
        EXPECT_EQ(Events().HasActiveEvent(), sessions == 3);
    }
}

TEST_F(Cups, TheSwitchHidesEverythingAndAShownEventRunsOut) {
    Begin(Running());
    Events().SetVisibleEvent(2, 3);
    SceneObject& holder = *World::Create("Holder");
    auto* any = holder.AddComponent<SpecialEventActivable>();
    auto* other = holder.AddComponent<SpecialEventItemActivator>();
    any->content = World::Create("Content");
    other->withoutEvent = World::Create("Without");
    other->eventId = 1;
    for (const bool disabled : {true, false}) {
        GameFeatureFlags::Current().specialEventsDisabled = disabled;
        EXPECT_EQ(Events().HasVisibleEvent(), !disabled);
        holder.SetActive(false);
        holder.SetActive(true);
        EXPECT_EQ(any->content->IsActive(), !disabled);
        EXPECT_EQ(other->withoutEvent->IsActive(), disabled);
    }

    int endings = 0;
    Events().GetVisibleEvent()->OnVisibleEventStateUpdated.Add([&](VisibleEventState*) { ++endings; });
    world.Run(6);
    EXPECT_FALSE(Events().HasVisibleEvent());
    EXPECT_EQ(endings, 1);
}

TEST_F(Cups, TheBadgeOfAnEventThatIsOnlyOnShowTellsNoTime) {
    auto& badge = Make<UISpecialEventBadgeBase>("events/Badge");
    Begin(Running());
    badge.OnShow();
    EXPECT_TRUE(badge.countdown->Owner().IsActive());
    Events().UnsetActiveEvent();
    Events().SetVisibleEvent(1, 99);
    badge.OnShow();
    badge.OnChangeLanguage();
    EXPECT_EQ(badge.dueDateLabel->GetText(), "");
    EXPECT_FALSE(badge.countdown->Owner().IsActive());
}

TEST_F(Cups, RecordsGoToThoseWhoStillWaitAndStayWhileOneDoes) {
    using State = SpecialEventsManager::DataState;
    EXPECT_EQ(Events().GetSpecialEventsAssetBundlePacks(), (std::vector<std::string>{"one", "extra", "cups"}));
    EXPECT_EQ(Events().GetEventRamData(1, nullptr).dataState, State::Error);

    std::string heard;
    Listener first, second, third;
    first.onLoaded = [&] { heard += "1"; };
    second.onLoaded = [&] { heard += "2"; };
    third.onLoaded = [&] {
        heard += "3";
        Events().RemoveEventRamData(1, &second);
    };
    for (Listener* listener : {&first, &second, &third, &first})
        EXPECT_EQ(Events().GetEventRamData(1, listener).dataState, State::Loading);
    Events().OnEventRamDataLoaded("one", std::make_shared<SpecialEventDataSO>());
    EXPECT_EQ(heard, "31");

    Events().GetCupRamData(1, &first);
    Events().GetCupRamData(2, &second);
    Events().OnCupRamDataLoaded("cups", {std::make_shared<SpecialEventCupSO>(SpecialEventCupSO{.CupType = "classic"})});
    EXPECT_EQ(heard, "3112");
    Events().RemoveCupRamData(1, &first);
    EXPECT_EQ(Events().GetCupRamData(1, nullptr).dataState, State::InRam);
    Events().RemoveCupRamData(2, &second);
    EXPECT_EQ(Events().GetCupRamData(1, nullptr).dataState, State::Error);
}

TEST_F(Cups, ANoticeComesOnceBeforeTheEnd) {
    Listener listener;
    listener.onLoaded = [] {};
    Status status = Running();
    status.secs_to_ui_end = 602;
    Begin(status);
    Events().GetEventRamData(1, &listener);
    Events().OnEventRamDataLoaded("one", std::make_shared<SpecialEventDataSO>());
    const SceneObject& notice = *UIManager::Get()->Owner().Root()->FindBelow("SpecialEventNotice");
    EXPECT_TRUE(RunUntil([&] { return notice.IsActive(); }, 5));
    EXPECT_TRUE(RunUntil([&] { return !notice.IsActive(); }, 5));
    EXPECT_FALSE(RunUntil([&] { return notice.IsActive(); }, 3));
}

TEST_F(Cups, APrizeShowsAsManyCardsAsFitAndAStackForItsCoins) {
    auto& widget = Make<SpecialEventCupPrizeInfo>("events/PrizeRow");
    const struct {
        int cards, coins;
        const char* shown;
    } cases[] = {{1, 18'999, "One Small"}, {7, 19'000, "Five Medium"}, {0, 49'000, "Large"}, {2, 0, "Two"}};
    for (const auto& given : cases) {
        SpecialEventRewards rewards(given.cards, {RewardType::RandomCard, 1});
        rewards.push_back({RewardType::Coins, given.coins});
        widget.Setup(rewards, nullptr, nullptr, 0, 4, nullptr, true, true, false, {});
        std::string shown;
        for (const char* block : {"Prize/Cards", "Prize/Coins"})
            for (const SceneObject* part : widget.Owner().FindChild(block)->Children())
                if (part->IsActive() && part->Name() != "Amount") shown += (shown.empty() ? "" : " ") + part->Name();
        EXPECT_EQ(shown, given.shown);
        EXPECT_EQ(widget.IsAnimating(), given.cards > 0);
        world.Run(2);
    }
    widget.StopCoroutines();
    EXPECT_FALSE(widget.IsAnimating());
    widget.RestartAnimations();
    EXPECT_TRUE(widget.IsAnimating());
}

TEST_F(Cups, TheTrackFillsItsWidthAndWorksWithoutArt) {
    Status status = Running();
    status.is_playing = true;
    status.lives = 3;
    Begin(status);
    status.current_stage_id = 12;
    Events().UpdateActiveEvent(status);
    UISpecialEventProgressPanel& panel = *UISpecialEventProgressPanel::CreateIn(Screen("MainPage"));
    panel.Setup(true, true);
    const RectTransform& last = *RectTransform::Of(*panel.Owner().FindBelow("Step4"));
    EXPECT_FLOAT_EQ(last.AnchoredPosition().x + last.Width() / 2, panel.progressBar->Width());

    EXPECT_EQ(panel.currentProgressText->GetText(), " 0");
    panel.AnimateProgressToState(Events().GetActiveEvent()->currentProgress, 1);
    EXPECT_FALSE(Events().GetActiveEvent()->ShouldShowProgress());
    EXPECT_TRUE(panel.StopOnGoingAnimation());
    EXPECT_EQ(panel.currentProgressText->GetText(), " 1");
}

TEST_F(Cups, ThePrizeOfAWinIsTheOneThatStoodBeforeItsStatus) {
    Status status = Running();
    status.current_stage_id = 12;
    status.start_level = 10;
    const ActiveEventState& state = Begin(status);
    status.current_stage_id = status.max_stage_id = 13;
    status.winnings_count = {1, 0};
    Events().UpdateActiveEvent(status);
    UISpecialEventProgressPanel& panel = *UISpecialEventProgressPanel::CreateIn(Screen("MainPage"));
    panel.Setup(true, true);
    panel.AnimateProgressToState(state.currentProgress, 1);
    EXPECT_TRUE(state.ShouldReceiveCup(1, true));
    EXPECT_EQ(TextOf(state.GetRewards(1, true)), "Coins x50 (8000) Common x1 (0) Common x1 (0) ");
    EXPECT_FALSE(state.StageHasAnyPrize(1, false));
}

TEST_F(Cups, CardsHavePaidWhenTheNextPageShowsTheBalance) {
    UISpecialEventCupRewardPage& page = *Root().SpecialEventCupReward;
    page.SetData({{8000, 70, BagsProductType::softCurr}}, SpecialEventCup::None, false, {}, {});
    UIManager::Get()->GoToPage("SpecialEventCupRewardPage");
    ASSERT_TRUE(RunUntil([&] { return page.CardsArrived(); }));
    const auto before = Player().userData.softCurrency;
    UIManager::Get()->GoToPage("SpecialEventProgressPage");
    EXPECT_EQ(Player().userData.softCurrency, before + 70);
}

TEST_F(Cups, APassServesTheEventsOfItsGroupThatAreOnOrToCome) {
    Status status = Running(4);
    status.vip_winnings_count = {1};
    Begin(status);
    EXPECT_EQ(Events().GetAllEventIdsWithSameVipPassAsActive(), std::vector({4, 6}));
    const auto rewards = Events().GetVipRewardForEvent(4);
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_TRUE(rewards[0].canBeClaimed);
    EXPECT_FALSE(rewards[1].canBeClaimed);
    EXPECT_LT(Events().GetVipRewardForEvent(6).size(), 100u);  // its table has no end

    EXPECT_FALSE(Events().HasVipPass(4));
    Player().productsOwned.Set(15001, {.id = 15001, .quantity = 1});
    EXPECT_TRUE(Events().HasVipPass(4));
    EXPECT_FALSE(Events().HasVipPass(7));
    EXPECT_EQ(Events().GetProgressPanelTemplateForCurrentEvent(), Events().progressPanelVip.Get());
    Begin(Running(7));
    EXPECT_EQ(Events().GetProgressPanelTemplateForCurrentEvent(), Events().progressPanelVipSmall.Get());
    Begin(Running(99));  // unknown to the configuration
    EXPECT_EQ(Events().GetProgressPanelTemplateForCurrentEvent(), nullptr);
}

TEST_F(Cups, WhoHearsOfTheFirstConfigurationCanAskForThePass) {
    Begin(Running(4));
    Events().vipTournamentHandler = nullptr;
    bool knowsPass = false;
    const int listener =
        Events().EventConfigured.Add([&](auto*) { knowsPass = Events().GetVipPassData(4) != nullptr; });
    ConfigurationManager::Instance()->ParseSpecialEvents();
    Events().EventConfigured.Remove(listener);
    EXPECT_TRUE(knowsPass);
}

TEST_F(Cups, SeenVipAnimationsAreStoredAndOddEntriesSkipped) {
    const std::string key = Player().userData.id + "_vip_animation_seen";
    Settings::Shared().SetText(key, "12;x;;15");
    VipTournamentHandler handler;
    EXPECT_TRUE(handler.HasSeenVipAnimationForEvent(15));
    handler.SetVipAnimationAsSeenForEvent(13);
    EXPECT_EQ(Settings::Shared().GetText(key), "12;13;15");
}
