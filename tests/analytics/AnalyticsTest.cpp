#include <gtest/gtest.h>

#include "analytics/AnalyticsLog.h"
#include "analytics/MetrixEvents.h"
#include "analytics/VazizoAdjust.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "analytics/VazizoPandrel.h"
#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "match/StateData.h"

namespace {

class Analytics : public ::testing::Test {
protected:
    template <class T>
    static T* Add() {
        return engine::World::Create("manager")->AddComponent<T>();
    }

    // The names of the posted events, or the values of one of their parameters.
    static std::string Posted(const char* parameter = nullptr) {
        std::string all;
        for (const auto& event : AnalyticsLog::Events())
            all += (all.empty() ? "" : " ") + (parameter ? event.parameters[parameter].Text() : event.name);
        return all;
    }

    static const engine::Json& Last() { return AnalyticsLog::Events().back().parameters; }

    engine::TemporaryData data;
    engine::TestWorld world;
    engine::LogCapture log;
    VazizoAnalyticsEvents* events = Add<VazizoAnalyticsEvents>();
};

}  // namespace

TEST_F(Analytics, AMatchIsPostedOnceWithWhatHappenedInIt) {
    events->OnKicksTooLate();
    events->OnMatchMakingStart(true, 5);
    events->OnBotMatchStart("queue_timeout", "m1");
    events->OnMatchMakingEnd("success", "m1");
    events->OnGameStart(GameType::PenaltyKicks, GameStartFlags::AgainstBot, TierData{.id = 5});
    events->OnKicksGoal(true, 0.5f);
    events->OnKicksGoal(true, 1);
    events->OnKicksTooLate();
    events->OnBotMatchEnded();
    events->OnMatchAborted();

    EXPECT_EQ(Posted(), "match_making_result match");
    EXPECT_EQ(Posted("match_id"), "m1 m1");
    EXPECT_EQ(Last()["bot_motivation"].Text(), "queue_timeout");
    EXPECT_EQ(Last()["player"]["goal_strength"].Number(), 0.75);
    EXPECT_EQ(Last()["keeper"]["too_late"].Integer(), 1);
}

TEST_F(Analytics, VisitsKnowThePageThatTheyCameFrom) {
    events->OnUIMainPageEnter();
    events->IgnoreNextUpdateLastPage();
    events->OnUIOpenBagPageEnter();
    events->OnUICustomizationEnter("BallsPage");
    events->OnUICustomizationEnter("CustomizePage");
    events->OnUICustomizationExit();
    events->OnCurrencyButtonSendingToShop();
    events->OnUIShopEnter("Coins");
    events->OnUIShopExit();
    events->OnUIShopExit();
    EXPECT_EQ(Posted("last_page"), "MainPage BallsPage CustomizePage");
    EXPECT_EQ(Last()["button"].Text(), "currency");
}

TEST_F(Analytics, EachKindOfGiftActionIsOneEvent) {
    events->OnUIPlayWithFriendsEnter();
    events->OnUIPlayWithFriendsExit();
    events->OnUIPlayWithFriendsEnter();
    events->giftingData.OnSendingGifts(2);
    events->OnAcceptingGift(false, 10);
    events->OnAcceptingGift(false, int64_t{1} << 40);
    events->OnGiftActionEnd();
    events->OnUIPlayWithFriendsExit();
    EXPECT_EQ(Posted("action"), "none accept send");
    EXPECT_EQ(AnalyticsLog::Events()[1].parameters["amount"].Integer(), 2147483647);
}

TEST_F(Analytics, AnAttemptAtACupIsFollowedToItsLastLife) {
    auto state = Add<SpecialEventsManager>()->activeSpecialEvent = std::make_shared<ActiveEventState>();
    state->thisEvent = std::make_shared<SpecialEventDescription>();
    *GameManager::isInSpecialEventMode = true;
    events->OnCupEventStart_Free();
    for (unsigned lives : {1, 0}) {
        events->OnCupEventServerUpdate();
        events->OnBotMatchStart("queue_timeout", "m1");
        state->currentProgress.lifesRemaining = lives;
        events->OnCupEventMatchFinished(false);
        events->OnCupEventMatchFinished(false);
    }
    EXPECT_EQ(Posted("step"), "start match match end");
}

TEST_F(Analytics, MilestonesComeOnceForEachInstall) {
    auto* attribution = Add<VazizoAdjust>();
    for (int level : {3, 2}) {
        MetrixEvents::TrackTutorialStart();
        attribution->OnLevelUpdate(level);
        engine::Settings::RestartShared();
    }
    EXPECT_EQ(Posted(), "tutorial_start reached_level_3");
}

TEST_F(Analytics, OnlyTheLatestAreKeptAndNoneWhileTheClientIsStopped) {
    Add<VazizoPandrel>()->PandrelStop();
    events->OnSpinAndWinSpin();
    events->OnSessionStateReceived();
    EXPECT_EQ(Posted(), "session");
    for (size_t i = 0; i < AnalyticsLog::kCapacity; ++i) events->OnSpinAndWinSpin();
    EXPECT_EQ(AnalyticsLog::Events().size(), AnalyticsLog::kCapacity);
    EXPECT_EQ(AnalyticsLog::Events().front().name, "spin_wheel");
}
