// The page over a lucky shot.
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "screens/match/ingame/UISwipeSpeed.h"
#include "tests/match/MatchTest.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

namespace {

class LuckyShotIngameTest : public MatchTest {
protected:
    void SetUp() override {
        MatchTest::SetUp();
        UIManager::Get()->GoToPage("LuckyShotIngame");
        page = UIManager::Get()->ActivePage()->Get<UILuckyShotIngame>();
        Frame();
    }
    UILuckyShotIngame* page = nullptr;
};

TEST_F(LuckyShotIngameTest, TheWindIsExplainedThenGlidesToItsPlaceAndShrinksAway) {
    const engine::SceneObject& wind = *page->windDirection->Parent();
    const Vector3 place = wind.Position();
    page->SetUIForTutorial(2.46f, 180);
    world.Run(2.6);
    EXPECT_EQ(page->tfWindSpeed->GetText(), "2.5");
    EXPECT_EQ(page->tfTapToContinue->Alpha(), 1);
    page->OnTutorialButtonRelease();
    EXPECT_FALSE(page->tutorialUI->IsActive());

    page->UpdateWindUi(2.46f, 180, true);
    world.Run(1);
    EXPECT_LT(Distance(wind.Position(), place), 1e-3f);
    page->HideWindUI();
    world.Run(0.4);
    EXPECT_FALSE(wind.IsActive());
}

TEST_F(LuckyShotIngameTest, ASwipeIsSlowMediumOrFast) {
    const UISwipeSpeed& readout = *page->playerSwipeSpeedGo;
    PlayerShots& shot = *Data().playerShots;
    for (const auto& [percent, length, color] : {std::tuple(95.0f, 0.15f, readout.slowColor),
                                                 {85.0f, 0.19f, readout.slowColor},
                                                 {50.0f, 0.5f, readout.mediumColor},
                                                 {10.0f, 0.9f, readout.fastColor}}) {
        shot.speedPercent = percent;
        page->SetTouchSpeed(&shot, true);
        EXPECT_FLOAT_EQ(readout.swipeForce->Owner().LocalScale().x, length) << percent;
        EXPECT_EQ(readout.swipeForce->GetColor(), color) << percent;
    }
}

}  // namespace
