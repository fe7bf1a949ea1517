// The page over a match counts the score, and lets swipes through.
#include <gtest/gtest.h>

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "career/tiers/TierData.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

namespace {

using engine::Color;

class IngamePageTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(engine::World::LoadSceneNow("main"));
        GameManager::Instance()->ResetGameplay();
        Enter();
    }
    void Enter() {
        UIManager::Get()->GoToPage("IngamePage");
        page = UIRoot::Instance()->IngamePage;
        world.Run(0.1);
    }
    // Free kicks with so many shots for each side.
    void PlayFreeKicks(int shots) {
        auto tier = std::make_shared<TierData>();
        tier->gameplayType = GameplayTypes::Penaltykick;
        tier->pointsToWin = shots;
        GameManager::Instance()->StartGameplay(tier, 1);
        UIManager::Get()->GoToPage("");
        Enter();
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

    engine::TestWorld world;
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
    for (engine::Vector2 button : {engine::Vector2(0.1f, 0.06f), {0.9f, 0.06f}, {0.9f, 0.95f}})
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

}  // namespace
