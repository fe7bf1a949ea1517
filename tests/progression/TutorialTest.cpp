// The tutorial in the real game. tests/whole/tutorial.drive plays it from end to end.
#include "core/TimeManager.h"
#include "engine/draw/Screen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "physics/ball/BallPhysics.h"
#include "progression/tutorial/items/TutorialItem.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/UITutorialIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"
#include "tests/support/GameTest.h"

using namespace TutorialStates;

namespace {

class TutorialTest : public GameTest {
protected:
    void SetUp() override {
        engine::Settings::Shared().SetInt(UIRoot::ChangeUsernameShownPrefsKey, 1);
        withTutorial = true;
        Boot("TutorialInGamePage");
        world.Run(2);
    }
    void WaitOnMainPage() {
        Tutorial().GoToState(FreeKicksTutorialMain);
        ASSERT_TRUE(WaitForPage("MainPage"));
        world.Run(2);
    }
    void Click(std::string_view path) {
        Screen(path).Get<engine::Button>()->onClick.Invoke();
        world.Run(1);
    }

    static TutorialManager& Tutorial() { return *TutorialManager::Get(); }
    static TutorialItem& Mode(const std::string& name) { return *Screen("MainPage/Modes/" + name).Get<TutorialItem>(); }
    static std::string Page() { return UIManager::Get()->ActivePageName(); }
};

TEST_F(TutorialTest, ASessionGoesOnWhereTheServerSays) {
    struct Case {
        int index;
        std::vector<int> completed;
        std::string_view state;
        bool isRunning, isCompleted;
    };
    const Case cases[] = {{2, {0, 1, 3}, FreeKicksTutorialMain, true, false},
                          {7, {}, "", false, false},
                          {0, {0, 1, 2, 3, 4, 5, 6, 8, 9, 10}, "", false, true},
                          {0, {}, ShootingRaceTutorial, true, false},
                          {5, {}, "", false, true}};  // there is no bag to learn with
    for (const Case& one : cases) {
        SCOPED_TRACE(one.index);
        Tutorial().SessionStart(one.index, one.completed);
        world.Run(1);
        EXPECT_EQ(Tutorial().GetTutorialStateType(), one.state);
        EXPECT_EQ(Tutorial().IsInTutorial(), one.isRunning);
        EXPECT_EQ(Tutorial().IsCompleted(), one.isCompleted);
    }
    Restart();
    EXPECT_TRUE(Tutorial().IsCompleted());
}

TEST_F(TutorialTest, ALostConnectionInterruptsAndGivesTimeBack) {
    const TimeSource& clock = *TimeManager::Instance()->MasterSource();
    Tutorial().GoToState(GoalkeepingTutorial);
    world.Run(1);
    Tutorial().Step();
    ASSERT_TRUE(RunUntil([&] { return clock.TimeMultiplier() == 0; }));
    world.Run(1);
    EXPECT_TRUE(Root().TutorialPage->hand->Owner().IsActive());

    Tutorial().OnConnectionLost(false);
    EXPECT_EQ(clock.TimeMultiplier(), 1);
    EXPECT_EQ(Tutorial().GetTutorialStateId(), -1);
    EXPECT_TRUE(Tutorial().IsInTutorial());
    EXPECT_FALSE(Tutorial().GetStateDone(GoalkeepingTutorial));
}

TEST_F(TutorialTest, OnlyTheWayOnIsOpen) {
    WaitOnMainPage();
    for (const char* locked : {"Race", "Career", "Extra"}) {
        Click(std::string("MainPage/Modes/") + locked);
        EXPECT_EQ(Page(), "MainPage") << locked;
        EXPECT_FALSE(UIManager::Get()->FrontPopup() || Root().GetFrontPanel(true)) << locked;
    }
    EXPECT_FALSE(Screen("Footer/RightPanel/Shop").Get<engine::Button>()->interactable);
    EXPECT_EQ(Screen("MainPage/Bags").FindBelow("Slot1")->Get<engine::CanvasGroup>()->Alpha(), 0);
    Click("MainPage/Modes/Kicks");
    EXPECT_EQ(Page(), "TiersPage");
}

TEST_F(TutorialTest, TheEndOpensAllButTheCareer) {
    WaitOnMainPage();
    Tutorial().EndTutorials();
    world.Run(2);
    Mode("Career").CheckUnlockState();
    EXPECT_TRUE(Mode("Race").usable && Mode("Extra").usable);
    EXPECT_TRUE(Screen("Footer/RightPanel/Shop").Get<engine::Button>()->interactable);
    EXPECT_EQ(Screen("MainPage/Bags").FindBelow("Slot1")->Get<engine::CanvasGroup>()->Alpha(), 1);
    EXPECT_FALSE(Mode("Career").usable);
}

TEST_F(TutorialTest, ATappedPadlockRattlesFromTheSizeThatItHas) {
    WaitOnMainPage();
    for (const char* path : {"Modes/Career", "Modes/Race", "TopBar/Strip/Player/UserPanel/Sides/Leaderboards"}) {
        const engine::SceneObject& button = Screen(std::string("MainPage/") + path);
        const auto* body = engine::RectTransform::Of(*button.FindBelow("Lock")->FindBelow("Body"));
        const auto size = [&] { return Distance(body->WorldCorners()[0], body->WorldCorners()[2]); };
        button.Get<engine::Button>()->onClick.Invoke();
        for (int frame = 0; frame < 30; ++frame) {
            const float before = size();
            world.Run(1.0 / 60, 1.0 / 60);
            EXPECT_NEAR(size() / before, 1, 0.1) << path << ", frame " << frame;
        }
    }
}

TEST_F(TutorialTest, FreeKicksOpenAlsoWithoutTheirButton) {
    WaitOnMainPage();
    Mode("Kicks").Owner().SetActive(false);
    Tutorial().GoToState(FreeKicksUnlocked);
    Tutorial().Step();
    EXPECT_TRUE(RunUntil([] { return Tutorial().IsFreeKicksUnlockPopupTutorialActive(); }, 1));
}

TEST_F(TutorialTest, FreeKicksOpenWheneverThePlayerStrays) {
    for (double leavesAfter : {0.3, 1.0, 3.0}) {  // before the padlock springs, while it does, and with the popup up
        WaitOnMainPage();
        Tutorial().GoToState(FreeKicksUnlocked);
        Tutorial().Step();
        world.Run(leavesAfter);
        UIManager::Get()->ClearPopups();
        for (const char* page : {"HubPage", "MainPage"}) {
            GameManager::GoToPage(page);
            world.Run(3);
        }
        EXPECT_TRUE(Screen("FreeKicksUnlockedPopup").IsActive()) << leavesAfter;
        UIManager::Get()->ClearPopups();
    }
}

TEST_F(TutorialTest, TheMenuDoesNotFlashUpBeforeTheKeepersLesson) {
    WaitOnMainPage();
    Tutorial().GoToState(FreeKicksUnlocked);
    Tutorial().Step();
    ASSERT_TRUE(RunUntil([&] { return Screen("FreeKicksUnlockedPopup").IsActive(); }));
    world.Run(1);
    Screen("FreeKicksUnlockedPopup").Call("Signal_BtKeepPlayingRelease");
    float darkness = 0;
    for (; Screen("FreeKicksUnlockedPopup").IsActive(); world.Run(0.02)) darkness = UIFader::Alpha();
    EXPECT_GT(darkness, 0.7f);
}

TEST_F(TutorialTest, AKeeperLearnsInTheLightOfAMatch) {
    Tutorial().GoToState(GoalkeepingTutorial);
    world.Run(1);
    const engine::Vector3 gaze = CameraManager::Instance()->Owner().Forward();
    EXPECT_GT(Dot(LightingManager::Instance()->Owner().Forward(), gaze), 0) << "he is in his own shade";
}

TEST_F(TutorialTest, TheBallStopsWhereTheKeeperCanSaveItAlsoOnASlowMachine) {
    Tutorial().GoToState(GoalkeepingTutorial);
    world.Run(1);
    Tutorial().Step();
    world.Run(5, 0.07);
    EXPECT_EQ(TimeManager::Instance()->MasterSource()->TimeMultiplier(), 0);
    EXPECT_NEAR(GameplayManager::Get()->GetStateData().otherBallPhysics->shotTime(), 0.76f, 0.01f);
}

TEST_F(TutorialTest, TheLanguageCanBeChangedInALesson) {
    const auto& words = *Screen("TutorialInGamePage/Words/Text").Get<engine::Text>();
    Screen("TutorialInGamePage").Call("Signal_OnLanguageRelease");
    EXPECT_EQ(words.GetText(), "See the target?");
    world.Run(2);
    EXPECT_TRUE(words.GetText().starts_with("Swipe"));
}

TEST_F(TutorialTest, TheHandStillStartsAtTheBallInAWindowOfAnotherShape) {
    const auto& page = *Screen("TutorialInGamePage").Get<UITutorialIngamePage>();
    ASSERT_TRUE(RunUntil([&] { return page.animating; }));
    engine::Screen::SetSize(720, 960);
    world.Run(0.1);
    EXPECT_NEAR(page.swipeFrom.x, 360, 1);
    engine::Screen::SetSize(540, 960);
}

TEST_F(TutorialTest, NoHandComesOnceThePlayerSwipes) {
    UITutorialIngamePage& page = *Screen("TutorialInGamePage").Get<UITutorialIngamePage>();
    page.Animate({100, 100}, {100, 500}, true);
    world.Run(0.4);
    page.EndAnim();
    EXPECT_FALSE(RunUntil([&] { return page.hand->Owner().IsActive(); }, 1));
}

TEST_F(TutorialTest, WhatIsShownLeavesBeforeTheNextComes) {
    const auto& overlay = *Screen("TutorialOverlay").Get<engine::CanvasGroup>();
    const auto& words = *Screen("TutorialTexts/Words/Text").Get<engine::Text>();
    Tutorial().StartUIAnimation("PointMain", 1, 0);
    Tutorial().ShowTutorialText("one");
    world.Run(0.2);
    EXPECT_LT(overlay.Owner().LocalScale().x, 0);  // the game starts in Persian

    Tutorial().FadeIntoUIAnimation("ClickUnlock");
    Tutorial().ShowTutorialText("two");
    world.Run(0.125);
    EXPECT_NEAR(overlay.Alpha(), 0.5f, 0.1f);
    EXPECT_EQ(words.GetText(), "one");
    world.Run(0.5);
    EXPECT_EQ(overlay.Alpha(), 1);
    EXPECT_GT(overlay.Owner().LocalScale().x, 0);
    EXPECT_EQ(words.GetText(), "two");
}

}  // namespace
