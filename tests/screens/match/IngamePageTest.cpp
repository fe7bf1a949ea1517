// The page over a match counts the score, and lets swipes through.
#include <algorithm>

#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "career/CareerStageData.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "physics/ball/BallBonus.h"
#include "progression/achievements/Achievement.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "screens/match/ingame/ScorePlusItem.h"
#include "screens/match/ingame/SimpleNotificationArea.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/ingame/UISwipeSpeed.h"
#include "services/notices/NotificationsManager.h"
#include "tests/match/MatchTest.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

namespace {

using engine::Color;

class IngamePageTest : public MatchTest {
protected:
    void SetUp() override {
        MatchTest::SetUp();
        GameManager::Instance()->ResetGameplay();
        Enter();
    }
    void Enter() {
        UIManager::Get()->GoToPage("");
        UIManager::Get()->GoToPage("IngamePage");
        page = UIRoot::Instance()->IngamePage;
        world.Run(0.1);
    }
    // Free kicks with this number of shots for each side.
    void PlayFreeKicks(int shots) {
        auto tier = std::make_shared<TierData>();
        tier->gameplayType = GameplayTypes::Penaltykick;
        tier->pointsToWin = shots;
        GameManager::Instance()->StartGameplay(tier, 1);
        Enter();
    }
    // Shows an achievement during free kicks, together with what `show` shows. Returns its place on the screen.
    template <class Show>
    engine::Rect TellAnAchievement(double seconds, const Show& show) {
        Data().isPractice = false;
        PlayFreeKicks(5);
        GameManager::Instance()->SetIsOffgame(false);
        page->Page->SetActive(true);
        show();
        NotificationsManager::Instance()->EnqueueNotification(
            std::make_shared<AchievementNotifData>(std::make_shared<Achievement>(), 1, -1.0f));
        world.Run(seconds);
        return *engine::ScreenView::ShownArea(*UIManager::Get()->pagesRoot->FindChild("Notices/AchievementNotice"));
    }
    void PlayStage(GameType type, const std::vector<int>& goals) {
        auto stage = GameManager::Instance()->CurrentCareerStageData = std::make_shared<CareerStageData>();
        for (int goal : goals) stage->StarsDataList.push_back({.value = goal});
        *GameManager::isInCareerMode = true;
        Data().gameType = type;
        Enter();
    }
    static int Lit(const engine::SceneObject* medals) {
        return static_cast<int>(
            std::ranges::count_if(medals->FindChild("Active")->Children(), &engine::SceneObject::IsActiveSelf));
    }
    void Shoot(const std::string& player, const std::string& opponent) {  // "x.x": in, missed, in
        for (const auto& [shots, isPlayer] : {std::pair(player, true), std::pair(opponent, false)})
            for (char shot : shots) shot == 'x' ? page->OnPenaltyShotGoal(isPlayer) : page->OnPenaltyShotMiss(isPlayer);
    }
    std::string Marks(bool isPlayer) {
        std::string marks;
        engine::SceneObject* row = isPlayer ? page->playerScoreContainer : page->opponentScoreContainer;
        for (engine::SceneObject* mark : row->Children()) {
            const Color color = mark->Child(0)->Get<engine::Graphic>()->GetColor();
            marks += color.a == 0 ? ' ' : color.g > 0 ? 'x' : '.';
        }
        return marks;
    }

    UIIngamePage* page = nullptr;
};

TEST_F(IngamePageTest, OnlyControlsTakeTouches) {
    const engine::Vector2 screen = engine::Screen::Size();
    for (float x : {0.15f, 0.5f, 0.85f})
        for (float y : {0.2f, 0.4f, 0.6f}) {
            EXPECT_FALSE(GameUtils::IsPointerOverUIObject(engine::Vector2(x, y) * screen)) << x << " " << y;
            page->ShowGoalNotice(false);
            page->ShowGeneralNotice("ingame_out", UIIngamePage::GeneralNoticeTypes::Negative, 1);
            page->ShowTouchSpeed(true, 80, 50);
            world.Run(0.1);
            EXPECT_FALSE(GameUtils::IsPointerOverUIObject(engine::Vector2(x, y) * screen)) << x << " " << y;
        }
    for (engine::Vector2 button : {engine::Vector2(0.1f, 0.06f), {0.9f, 0.06f}, {0.07f, 0.95f}})
        EXPECT_TRUE(GameUtils::IsPointerOverUIObject(button * screen)) << button.x;
}

TEST_F(IngamePageTest, FreeKicksAreMarkedInSeriesOfFive) {
    PlayFreeKicks(5);
    EXPECT_EQ(Marks(true), "     ");
    Shoot("x.xx", "..");
    EXPECT_EQ(Marks(true), "x.xx ");
    EXPECT_EQ(Marks(false), "..   ");
    EXPECT_EQ(page->tfScoreValue->GetText(), "3");
    Shoot("x", "");
    EXPECT_EQ(Marks(true), "x.xxx");  // the full series stays until the next shot
    Shoot(".", "xxx");
    EXPECT_EQ(Marks(true), ".    ");
    EXPECT_EQ(page->PlayerHits(), 4);
    EXPECT_EQ(page->OpponentHits(), 3);

    page->UpdateGKUiFromServer({1, 0, 1, 1, 1, 1, 1}, {0, 1});  // more than a series has
    EXPECT_EQ(Marks(true), "x.xxx");
    EXPECT_EQ(page->tfScoreValue->GetText(), "4");
    page->UpdateGKUiFromServer({}, {});  // it ended level, and a new one begins
    page->UpdateGKUiFromServer({1}, {0});
    EXPECT_EQ(page->tfScoreValue->GetText() + ":" + page->tfOppScoreValue->GetText(), "5:4");
}

TEST_F(IngamePageTest, WhatThrobsAsThePlayerLeavesStandsStillInTheNextMatch) {
    PlayFreeKicks(5);
    page->Page->SetActive(true);  // as after the countdown
    page->OnPenaltyShotGoal(true);
    world.Run(0.1);
    engine::ClipPlayer& hurry = *page->PlayerTimeAlertAnim;
    hurry.Play();
    hurry.Find()->SetNormalizedTime(0.3f);
    hurry.Sample();
    const engine::SceneObject &face = *hurry.Owner().FindChild("Avatar"), &score = page->tfScoreValue->Owner();
    ASSERT_GT(std::min(face.LocalScale().x, score.LocalScale().x), 1.05f);
    PlayFreeKicks(5);
    EXPECT_EQ(std::max(face.LocalScale().x, score.LocalScale().x), 1);
}

TEST_F(IngamePageTest, KnowsWhenAFreeKickDecides) {
    struct {
        const char *player, *opponent;
        bool playerShoots, byGoal, byMiss;
    } cases[] = {
        {"xxx.", "x...", true, true, true},    // three ahead, one to come
        {"xxxx", "xxxx.", true, true, false},  // the opponent has had all of his
        {"xxxxx", "xxxx", false, false, true},   {"xxxxx", "xxxxx", true, false, false},
        {"xxxxxx", "xxxxx", false, false, true},  // sudden death
        {"x", "", false, false, false},
    };
    for (const auto& c : cases) {
        PlayFreeKicks(5);
        GameManager::Instance()->PlayerAttackerDefenderRole = c.playerShoots
                                                                  ? GameManager::AttackerDefenderRoleType::Attacker
                                                                  : GameManager::AttackerDefenderRoleType::Defender;
        Shoot(c.player, c.opponent);
        EXPECT_EQ(page->CheckIfDecisiveShot(1, 1), c.byGoal) << c.player << " " << c.opponent;
        EXPECT_EQ(page->CheckIfDecisiveShot(0, 1), c.byMiss) << c.player << " " << c.opponent;
    }
}

TEST_F(IngamePageTest, TheScoreOfAnOpponentWhoLeavesRunsDown) {
    page->SetPlayerHits(12);
    page->OnOpponentScoreChanged(TargetType::Bullseye, 9, 0);
    EXPECT_FALSE(page->PointsNoticeOpponent->IsActiveSelf());
    page->OnOpponentScoreChanged(TargetType::Bullseye, 9, -1);
    EXPECT_TRUE(page->PointsNoticeOpponent->IsActiveSelf());
    EXPECT_EQ(page->PointsNoticeOpponentTextPoints->GetText(), "+9");
    page->SetVisibleHitShotOppDest(true, 0);
    world.Run(0.5);
    EXPECT_EQ(page->tfOppScoreValue->GetText(), "4");
    world.Run(1);
    EXPECT_EQ(page->tfOppScoreValue->GetText(), "0");
    EXPECT_EQ(page->OpponentHits(), 9);
    EXPECT_EQ(page->CheckIWon(), 1);

    UIManager::Get()->GoToPage("");
    EXPECT_EQ(GameManager::Instance()->PlayerHits, 12);
    EXPECT_EQ(GameManager::Instance()->OpponentHits, 9);
}

TEST_F(IngamePageTest, TheMatchBeginsAfterThreeSeconds) {
    page->ShowTimeCountdown();
    for (size_t number = 0; number < 3; ++number) {
        world.Run(number == 0 ? 0.1 : 1);
        for (size_t i = 0; i < 3; ++i) EXPECT_EQ(page->TimeNotices[i]->IsActive(), i == number) << number;
        EXPECT_TRUE(page->IsCountdownActive() && !page->Page->IsActive());
    }
    world.Run(1);
    EXPECT_TRUE(!page->IsCountdownActive() && page->Page->IsActive());
}

TEST_F(IngamePageTest, ExtraTimeIsCountedDownOnTheServersClock) {
    page->ShowExtraTimeNotice();
    EXPECT_EQ(page->DrawCount(), 1);
    page->ShowTimeCountdownForExtraTime(PlayerData::currentServerUnixTimestamp() - 1500);  // the news came late
    world.Run(0.1);
    EXPECT_TRUE(page->TimeNotices[1]->IsActive() && page->Page->IsActive());
    EXPECT_FALSE(page->IsCountdownActive() || page->GeneralNotice->IsActive());
    world.Run(1.5);
    EXPECT_FALSE(page->TimeNotices[2]->IsActive());
}

TEST_F(IngamePageTest, ATimeOutCountsAsAMissAndLeavesANoticeStanding) {
    PlayFreeKicks(5);
    page->ShowGKMistakeNotice("WRONG AND LATE");
    page->Page->SetActive(true);
    page->ShowTimeoutNotice();
    EXPECT_EQ(page->GeneralNoticeText->Key(), "ingame_late");
    EXPECT_EQ(Marks(true), ".    ");
}

TEST_F(IngamePageTest, MedalsFollowTheScoreUpAndDown) {
    PlayStage(GameType::MiniGame, {10, 20, 30});
    page->SetupUiForTargetShootingMiniGame(Data());
    const auto* goal = page->miniGamesScoreGroup->FindBelow("tfScoreGoal")->Get<engine::Text>();
    for (const auto& [score, medals, next] : {std::tuple(9, 0, "\u200E/10"),
                                              {10, 1, "\u200E/20"},
                                              {25, 2, "\u200E/30"},
                                              {30, 3, "\u200E/30"},
                                              {4, 0, "\u200E/10"},
                                              {31, 3, "\u200E/30"}}) {  // all in one shot
        page->SetPlayerHits(score);
        page->UpdateTexts();
        EXPECT_EQ(Lit(page->miniGamesMedalsGroup), medals) << score;
        EXPECT_EQ(goal->GetText(), next) << score;
    }
}

TEST_F(IngamePageTest, AMedalThatIsWonAsThePlayerLeavesHasItsPlaceInTheNextMatch) {
    PlayStage(GameType::MiniGame, {10, 20, 30});
    page->SetupUiForTargetShootingMiniGame(Data());
    page->SetPlayerHits(10);
    page->UpdateTexts();
    world.Run(0.1);
    const auto& medal = *page->miniGamesMedalsGroup->FindChild("Active")->Child(0)->Get<engine::Graphic>();
    ASSERT_LT(medal.Alpha(), 1);
    UIManager::Get()->GoToPage("");
    GameManager::Instance()->CurrentCareerStageData->stars = 1;
    page->SetupUiForTargetShootingMiniGame(Data());
    world.Run(2);
    EXPECT_EQ(medal.Alpha(), 1);
    EXPECT_NEAR(medal.Owner().LocalScale().x, 1.25f, 0.01f);
}

TEST_F(IngamePageTest, WhereAllBoxesMustFallTheTriesThatAreLeftHoldTheMedals) {
    PlayStage(GameType::MiniGame, {1, 3, 5});
    Data().miniGameData = {.useLifesLimit = true, .lifesLimit = 7};
    Data().miniGameData.minigameType = MiniGameType::BoxTakedown;
    Data().miniGameData.boxTakedownConfig.RuleType = BoxTakedownRuleType::TakeAllDown;
    page->SetupUiForTargetShootingMiniGame(Data());
    page->SetPlayerHits(6);  // boxes
    for (int medals : {3, 3, 3, 2, 2, 1, 1, 0}) {
        page->UpdateTexts();
        EXPECT_EQ(Lit(page->miniGamesMedalsGroup), medals) << Data().miniGameData.lifesRemaining;
        page->UpdateLifes(-1);
    }
}

TEST_F(IngamePageTest, FreeKicksLoseTheirMedalsWithTheGoalsConceded) {
    PlayStage(GameType::PenaltyKicks, {9, 3, 1});
    for (int medals : {3, 2, 2, 1}) {
        page->OnPenaltyShotGoal(false);
        EXPECT_EQ(Lit(page->penaltyMedalsGroup), medals) << page->OpponentHits();
    }
}

TEST_F(IngamePageTest, LostLivesFadeFromTheFirstOnAndComeBack) {
    Data().miniGameData = {.useLifesLimit = true, .lifesLimit = 3};
    page->SetupUiForTargetShootingMiniGame(Data());
    auto held = [&] {
        world.Run(1.5);
        std::string lives;
        for (engine::SceneObject* life : page->miniGamesLifesGroup->Children())
            if (life->IsActiveSelf()) lives += life->Get<engine::Graphic>()->Alpha() > 0.5f ? 'x' : '.';
        return lives;
    };
    page->UpdateLifes(-1);
    world.Run(0.05);
    page->UpdateLifes(-1);  // while the first still fades
    EXPECT_EQ(held(), "..x");
    page->UpdateLifes(1);
    EXPECT_EQ(held(), ".xx");
    EXPECT_EQ(Data().miniGameData.lifesRemaining, 2);
}

TEST_F(IngamePageTest, PointsOfBoxesShowSideBySideForTheirTime) {
    ScorePlusContainer& points = *page->scorePlusContainer;
    TargetHit hit;
    hit.point = Data().cameraManager->Owner().ToWorld({0, 0, 9});  // the camera has followed the ball
    for (int value : {-1, -1, 1}) points.ShowMultiplePlayerPointsNotice(value, 0, hit, 1);
    world.Run(0.5);
    std::vector<engine::Bounds> places;
    for (const ScorePlusItem* flyer : points.Owner().GetAllBelow<ScorePlusItem>())
        places.push_back(flyer->OnScreen(*Data().cameraManager->cam()));
    std::ranges::sort(places, {}, [](const engine::Bounds& place) { return place.Min().x; });
    ASSERT_EQ(places.size(), 3u);
    EXPECT_GT(places[1].Min().x, places[0].Max().x);
    EXPECT_GT(places[2].Min().x, places[1].Max().x);
    world.Run(0.6);
    EXPECT_TRUE(points.Owner().GetAllBelow<ScorePlusItem>().empty());
}

TEST_F(IngamePageTest, PointsStayInThePictureAndBelowNames) {
    ScorePlusContainer& points = *page->scorePlusContainer;
    page->Page->SetActive(true);
    Data().ballBonus->thunderBonus = true;  // makes the text longer
    for (float x : {-6.0f, 0.0f, 6.0f}) {
        TargetHit hit;
        hit.point = {x, 5, -19};
        points.ShowPlayerPointsNotice(2, 2, hit);
        world.Run(0.7);
        const engine::Bounds words = points.Owner().GetBelow<ScorePlusItem>()->OnScreen(*Data().cameraManager->cam());
        EXPECT_GT(words.Min().x, 0) << x;
        EXPECT_LT(words.Max().x, engine::Screen::Size().x) << x;
        EXPECT_LT(words.Max().y, page->LowerEdgeOfDisplay()) << x;
    }
}

TEST_F(IngamePageTest, ANewNotificationWaitsUntilTheLastIsOutOfView) {
    engine::SceneObject& area = page->opponentNotificationArea->Owner();
    page->opponentNotificationArea->Show("first");
    world.Run(0.5);
    page->opponentNotificationArea->Show("second");
    world.Run(0.1);
    EXPECT_EQ(area.GetBelow<engine::Text>()->GetText(), "first");
    world.Run(0.4);
    EXPECT_EQ(area.GetBelow<engine::Text>()->GetText(), "second");
    page->HideOpponentNotificationArea();
    world.Run(0.4);
    EXPECT_FALSE(area.IsActiveSelf());
}

TEST_F(IngamePageTest, OneTrickIsOfferedAtATime) {
    auto offered = [&] {
        for (engine::SceneObject* trick : page->feintsToggle->Children())
            if (trick->IsActiveSelf()) return trick->SiblingIndex() + 1;
        return 0;
    };
    page->PrepareFeints({3, 5});
    page->GiveExtraFeints();  // the first wasn't used
    EXPECT_EQ(offered(), 3);
    Data().hasUsedSpecialMove = true;
    page->GiveExtraFeints();
    EXPECT_EQ(offered(), 5);
    Data().hasUsedSpecialMove = true;
    page->GiveExtraFeints();
    EXPECT_TRUE(Data().hasUsedSpecialMove);
    for (const std::vector<int>& none : {std::vector<int>(), {77}}) {
        page->PrepareFeints(none);
        EXPECT_EQ(offered(), 0);
    }
}

TEST_F(IngamePageTest, AnAchievementLeavesTheWordsOfAGoalInSight) {
    const engine::Rect notice = TellAnAchievement(0.5, [&] {
        Data().gameType = GameType::PenaltyKicks;
        Data().useSpecialMove = true;
        page->PrepareFeints({2});
        page->SetFeintToggleOnChangeTurn(true);
        page->DimFeints();
        page->ShowGoalNotice(false);
    });
    EXPECT_LT(notice.Top(), engine::ScreenView::ShownArea(*page->GoalPositive)->y);
}

TEST_F(IngamePageTest, AnAchievementLeavesThePointsOfAHitInSight) {
    const engine::Rect notice = TellAnAchievement(0.7, [&] {
        TargetHit hit;
        hit.point = {0, 3, -19};
        page->scorePlusContainer->ShowPlayerPointsNotice(2, 0, hit);
        page->ShowTouchSpeed(true, 84, 50);
    });
    const auto* points = page->scorePlusContainer->Owner().GetBelow<ScorePlusItem>();
    EXPECT_LT(notice.Top(), points->OnScreen(*Data().cameraManager->cam()).Min().y);
    EXPECT_FALSE(GameUtils::IsPointerOverUIObject(notice.Center())) << "the next swipe may begin there";
    EXPECT_FALSE(page->PlayerSwipeSpeedGo->Owner().IsActive()) << "they share a place";
}

}  // namespace
