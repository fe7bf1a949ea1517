#include <algorithm>
#include <set>

#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "career/map/Career3DManager.h"
#include "career/map/Career3DStageBlocker.h"
#include "career/map/Career3DStageHandler.h"
#include "career/map/QuantizedDragMovementFollower.h"
#include "career/map/UICareer3DPage.h"
#include "career/overlay/UICareerChapterRequirements.h"
#include "career/overlay/UICareerLockedLevelInfoPanel.h"
#include "career/tiers/UICareerTierPanel.h"
#include "career/tiers/UITierItem.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/achievements/AchievementsManager.h"
#include "stage/weather/WeatherManager.h"
#include "tests/support/GameTest.h"

namespace {

class CareerMap : public GameTest {
protected:
    static CareerManager& Progress() { return *CareerManager::Instance(); }
    static Career3DManager& Map() { return *Career3DManager::Get(); }
    static Career3DStageInstance* Pad(int id) { return Map().career3DStageHandler->GetInGameStage(id); }
    static std::vector<int> Stadiums() { return Map().career3DStadiumHandler->GetVisibleStadiumIds(); }

    void Open(const std::vector<int>& stars) {
        vazizo::career_status_data status{3, 3, -1, -1};
        for (int won : stars) status.stages.push_back({static_cast<int>(status.stages.size()) + 1, won});
        Progress().SetupCareerStatus(&status);
        UIManager::Get()->GoToPage("Career3DPage");
        ASSERT_TRUE(RunUntil([] { return !Stadiums().empty(); }));
        world.Run(0.5);
    }

    // Does what the stage's card does before a match, and the results page after it.
    void ComeBackFrom(int stageId, int stars) {
        const auto stage = Progress().GetStageData(stageId);
        Progress().StageStarsBeforeGame = stage->stars;
        Progress().NextStageWas = Progress().GetNextStageId(stageId);
        Progress().NextStageWasLocked = !stage->AlreadyPlayed();
        UIManager::Get()->GoToPage("WaitingPage");
        Map().UpdateCareerUpdateData(stage, stars > 0, stage->starsWon = stars);
        *UICareer3DPage::FromReward = true;
        UIManager::Get()->GoToPage("Career3DPage");
    }

    // The prize of the fourth stage. The shown balance doesn't include it until it is collected.
    static void ReceivePrize() {
        Progress().CareerRewardReceived({.prize = {{.type = PlayerData::UpdateType::coins, .delta_amount = 150}}});
    }

    int WatchToTheEnd() {  // returns how many prizes were collected
        int prizes = 0;
        while (RunUntil([] { return !Map().GetAnimation() || Map().CoroutinePaused(); }, 20) && Map().GetAnimation()) {
            world.Run(1);
            Screen("PrizeAcquiredPanel").Call("Signal_OnContinueRelease");
            if (!RunUntil([] { return !Map().CoroutinePaused(); })) break;
            ++prizes;
        }
        EXPECT_FALSE(Map().GetAnimation()) << Map().GetAnimation()->ToString();
        return prizes;
    }

    void Leave() {
        Root().RemoveCareerTierPanel();
        Screen("Career3DPage").Call("Signal_OnBackRelease");
        ASSERT_TRUE(WaitForPage("MainPage"));
        world.Run(0.1);
    }
};

}  // namespace

TEST_F(CareerMap, AWinLeadsOnAsFarAsItOpensTheWay) {
    struct Case {
        const char* what;
        std::vector<int> before;
        int stage, stars;
        int prizes, current, chapter;
        bool opensPanel;
    };
    const Case cases[] = {
        {"a loss", {1}, 2, 0, 0, 2, 1, false},
        {"the next stage", {1}, 2, 2, 0, 3, 1, true},
        {"a prize on the way", {1, 1, 1}, 4, 3, 1, 5, 1, true},
        {"more medals for an old stage", {1, 1, 1, 1}, 4, 3, 0, 5, 1, false},
        {"a chapter's end without the medals for the next", {1, 1, 1, 1, 1, 1, 1}, 8, 1, 1, 8, 1, false},
        {"the medals that were missing", {1, 1, 1, 1, 1, 1, 1, 1}, 2, 3, 0, 9, 2, true},
        {"a chapter's end that opens the next", {1, 1, 1, 1, 1, 1, 1}, 8, 3, 1, 9, 2, true},
        {"one whose next was open", {3, 3, 3, 3, 3, 3, 3}, 8, 3, 1, 9, 2, true},
        {"the last stage", std::vector(63, 3), 64, 3, 1, 64, 8, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Open(c.before);
        ComeBackFrom(c.stage, c.stars);
        EXPECT_EQ(*UICareer3DPage::canTap, c.stars == 0);
        EXPECT_EQ(WatchToTheEnd(), c.prizes);
        world.Run(0.1);

        EXPECT_EQ(Pad(c.stage)->Medals(), c.stars);
        EXPECT_EQ(Progress().GetCurrentStageId(), c.current);
        EXPECT_EQ(Map().GetCurrentVisualizedChapter(), c.chapter);
        EXPECT_LT(Distance(Map().playerLabelCanvas->Position(), Pad(c.current)->playerLabelPlaceholder->Position()),
                  0.01f);
        EXPECT_EQ(Root().careerTierPanel.IsActive(), c.opensPanel);
        EXPECT_NE(*UICareer3DPage::canTap, c.opensPanel);
        Leave();
    }
}

TEST_F(CareerMap, WhoLeavesInTheMiddleGetsThePrizeOfAFirstWinOnly) {
    for (const auto& [before, prize] : {std::pair<std::vector<int>, int>{{1, 1, 1}, 150}, {{1, 1, 1, 1}, 0}}) {
        Open(before);
        if (prize > 0) ReceivePrize();
        Root().Owner().Broadcast("UpdateInterface");
        const auto coins = Player().userData.softCurrency;
        ComeBackFrom(4, 3);
        world.Run(0.2);
        Map().OnHideCareer();
        world.Run(0.1);
        EXPECT_EQ(Player().userData.softCurrency - coins, prize);
        Leave();
    }
}

TEST_F(CareerMap, WhoVisitsTheShopAtAChaptersEndComesBackToTheNextChapter) {
    Open(std::vector(7, 3));
    ComeBackFrom(8, 3);
    world.Run(0.2);
    UIManager::Get()->PushPopup("ShopScrollerPage");
    world.Run(0.2);
    Screen("ShopScrollerPage").Call("Signal_OnBackRelease");
    world.Run(0.5);
    EXPECT_EQ(Map().GetCurrentVisualizedChapter(), 2);
    EXPECT_TRUE(Pad(9));
}

TEST_F(CareerMap, TheUnlockingEndsForAChapterWithoutAViewOfItsSign) {
    Progress().GetChapterUIData(1)->nextStadiumViewPosition = {};
    Open({1, 1, 1, 1, 1, 1, 1});
    ComeBackFrom(8, 3);
    WatchToTheEnd();
    EXPECT_EQ(Map().GetCurrentVisualizedChapter(), 2);
}

TEST_F(CareerMap, ASignThatHasOpenedStillSaysSoBesideThePrize) {
    Open({3, 3, 3});
    ComeBackFrom(4, 3);
    auto* sign = engine::World::FindFirst<Career3DStageBlocker>();
    std::string opened;
    sign->OnAnimationEnded.Add([&] { opened = sign->mainTextMesh->GetText(); });
    ASSERT_TRUE(RunUntil([] { return Map().CoroutinePaused(); }, 20));
    EXPECT_EQ(opened, Translate("backboard_unlocked")) << "spaces would push it out of the middle";
    EXPECT_EQ(sign->mainTextMesh->GetText(), opened);
}

TEST_F(CareerMap, ThreeStadiumsFollowTheCameraUpToTheSign) {
    Open(std::vector(17, 2));  // 34 medals: the fourth chapter asks for 35
    EXPECT_EQ(Stadiums(), std::vector{3});
    EXPECT_EQ(engine::World::FindFirst<Career3DStageBlocker>()->numberOfMedalsText->GetText(), "35");
    EXPECT_EQ(Pad(18)->GetState(), 1);
    EXPECT_EQ(Pad(19)->GetState(), 0);

    Map().career3DStadiumHandler->AnimateMoveToStage(1);
    EXPECT_EQ(Stadiums(), (std::vector{4, 2, 3}));
    world.Run(1.1);
    EXPECT_EQ(Stadiums(), (std::vector{1, 2}));
    EXPECT_FALSE(Pad(18));
    EXPECT_FALSE(engine::World::FindFirst<Career3DStageBlocker>());
}

TEST_F(CareerMap, VisitsLeaveNothingBehind) {
    std::vector<size_t> parts;
    for (int visit = 0; visit < 3; ++visit) {
        Open(std::vector(20, 3));
        Map().career3DStadiumHandler->AnimateMoveToStage(1);
        world.Run(1.1);
        Leave();
        parts.push_back(Map().Owner().GetAllBelow<engine::Component>(true).size());
    }
    EXPECT_EQ(parts.front(), parts.back());
    EXPECT_FALSE(Map().IsLoaded());
}

TEST_F(CareerMap, LoadingStartsAnewWhenTheFocusReturns) {
    UIManager::Get()->GoToPage("Career3DPage");
    world.Run(0.05);
    engine::World::NotifyFocus(false);
    world.Run(1);
    EXPECT_FALSE(Map().IsLoaded());
    engine::World::NotifyFocus(true);
    EXPECT_TRUE(RunUntil([] { return *UICareer3DPage::canTap; }));
}

TEST_F(CareerMap, ALostConnectionLeadsHomeWithThePrize) {
    Open({1, 1, 1});
    ReceivePrize();
    ComeBackFrom(4, 3);
    world.Run(0.2);
    Map().OnConnectionLost(false);
    EXPECT_TRUE(WaitForPage("MainPage"));
    EXPECT_FALSE(Map().IsLoaded());
    world.Run(0.1);
    EXPECT_EQ(Player().CoinsRewardStillToBeCollected(), 0);
}

TEST_F(CareerMap, ThePrizeIsHisWhenHeGoesHomeWithoutSeeingIt) {
    Open({1, 1, 1});
    UIManager::Get()->GoToPage("WaitingPage");
    ReceivePrize();
    world.Run(1);
    EXPECT_EQ(Player().CoinsRewardStillToBeCollected(), 150);
    UIManager::Get()->GoToPage("MainPage");
    world.Run(0.1);
    EXPECT_EQ(Player().CoinsRewardStillToBeCollected(), 0);

    Open({1, 1, 1});
    ReceivePrize();  // too late: the map has shown the result already
    world.Run(0.1);
    EXPECT_EQ(Player().CoinsRewardStillToBeCollected(), 0);
}

TEST_F(CareerMap, PrewarmedPoolsServeTheMap) {
    Map().career3DStadiumHandler->Prewarm();
    Map().career3DStageHandler->Prewarm();
    Open({1});
    EXPECT_EQ(Map().Owner().GetAllBelow<Career3DStageInstance>(false).size(), 8u);
}

TEST_F(CareerMap, EveryCardShowsItsPictureRuleAndGoals) {
    Open({1});
    for (const auto& [id, stage] : Progress().StagesData()) {
        SCOPED_TRACE(id);
        Root().ShowCareerTierPanel(stage);
        const UITierItem& card = *Root().careerTierPanel.Object()->Get<UICareerTierPanel>()->localTierItem;
        EXPECT_TRUE(card.tierSnap->Owner().IsActive());
        EXPECT_FALSE(card.iconLoadingImages->IsActive());
        std::set<std::string> texts;
        for (const engine::Text* text : {card.tfMedalsLabel, card.tfRulesDescr, card.tfStarBronzeDesc,
                                         card.tfStarSilverDesc, card.tfStarGoldDesc}) {
            EXPECT_TRUE(text->Owner().IsActive());
            EXPECT_EQ(text->GetText().find_first_of("$_"), std::string::npos) << text->GetText();
            EXPECT_TRUE(texts.insert(text->GetText()).second) << text->GetText();
        }
    }
}

TEST_F(CareerMap, AnAchievementsNoticeLeavesTheCardsButtonFree) {
    engine::Screen::SetSize(540, 720);
    Open({1});
    Root().ShowCareerTierPanel(Progress().GetStageData(1));
    AchievementsManager::Instance()->AchievementUpdate(3, 5);
    const engine::SceneObject& notice = Screen("Notices/AchievementNotice");
    ASSERT_TRUE(RunUntil([&] { return notice.IsActive(); }));
    world.Run(1);
    EXPECT_TRUE(notice.IsActive());
    const engine::SceneObject& play = Screen("CareerTierPanel/Play");
    const engine::Rect area = *engine::ScreenView::ShownArea(play);
    EXPECT_EQ(engine::EventSystem::ClickedAt({area.x + area.width / 2, area.y + area.height / 5}), &play);
    engine::Screen::SetSize(540, 960);
}

TEST_F(CareerMap, ShowsAsMuchInAResizedWindowAsInOneThatWasOpenedSo) {
    const engine::Camera& camera = *Map().career3DCamera->Get<engine::Camera>();
    const auto seen = [&](int width) {
        engine::Screen::SetSize(width, 960);
        world.Run(0.1);
        return camera.fieldOfView;
    };
    Open({1});
    EXPECT_EQ(seen(411), 68);
    EXPECT_EQ(seen(540), 60);
    Leave();
    seen(411);
    Open({1});
    EXPECT_EQ(camera.fieldOfView, 68);
    seen(540);
}

TEST_F(CareerMap, TheWeatherHoldsForItsInterval) {
    WeatherManager& weather = *WeatherManager::Instance();
    weather.minLevel = 0;
    auto visit = [&](const char* forecast) {
        weather.CareeWPS[1] = {{forecast, 100}};
        Open({1});
        Leave();
        return WeatherManager::WeatherOfChapter(1);
    };
    EXPECT_EQ(visit("Snow"), WeatherType::Snow);
    EXPECT_EQ(visit("Rain"), WeatherType::Snow);
    weather.CareerUpdateInterval = 0;
    world.Run(1);
    EXPECT_EQ(visit("Rain"), WeatherType::Rain);
}

TEST_F(CareerMap, ItsRainIsHeardAgainWhenAMatchWasLeft) {
    WeatherManager::Instance()->minLevel = 0;
    WeatherManager::Instance()->CareeWPS[1] = {{"Rain", 100}};
    auto hearsRain = [] {
        return std::ranges::any_of(
            engine::World::FindAll<engine::AudioSource>(),
            [](const engine::AudioSource* source) { return source->IsPlaying() && source->Clip()->Name() == "rain"; });
    };
    Open({1});
    EXPECT_TRUE(hearsRain());
    Game().CurrentCareerStageData = Progress().GetStageData(1);
    StartMatch();
    Game().OnAbortMatch("quit");
    world.Run(0.1);
    EXPECT_EQ(UIManager::Get()->ActivePageName(), "Career3DPage");
    EXPECT_TRUE(hearsRain());
}

TEST_F(CareerMap, TheNotesOfLocksNameWhatIsMissing) {
    auto* note = engine::World::Clone("career/LockedLevelInfoPanel", UIManager::Get()->pagesRoot)
                     ->Get<UICareerLockedLevelInfoPanel>();
    note->Owner().SetActive(true);
    note->OnShow(std::make_shared<CareerStageData>(CareerStageData{.requiredLevel = 7}));
    EXPECT_EQ(note->tfLevel->GetText(), "7");
    EXPECT_EQ(note->tfReachLevelPrefix->GetText() + "$" + note->tfReachLevelPostFix->GetText(),
              Translate("achi_reach_level_desc"));

    engine::SceneObject* lock = engine::World::Clone("career/ChapterRequirements", UIManager::Get()->pagesRoot);
    lock->Get<UICareerChapterRequirements>()->Setup({.thisSessionRequiredStars = 22});
    EXPECT_EQ(lock->FindChild("medals/tfAmount")->Get<engine::Text>()->GetText(), "x22");
    EXPECT_TRUE(lock->FindChild("medals")->IsActive());
}
