// Medals fall into their places on the results page.
#include "career/types.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "screens/match/results/MedalAnimationHandler.h"
#include "tests/match/MatchTest.h"
#include "ui/shell/UIBackgroundController.h"

namespace {

class MedalAnimationTest : public MatchTest {
protected:
    using Phase = MedalAnimationHandler::AnimationState;

    void SetUp() override {
        MatchTest::SetUp();
        engine::SceneObject& elements = *UIBackgroundController::Instance()->rewardElementsGO;
        elements.SetActive(true);
        medals = elements.Get<MedalAnimationHandler>();
        medals->MedalsAnimationDuration = 1.5f;
    }
    // Bronze to gold: "x" in its place, "~" on its way, "." not seen.
    std::string Row() const {
        std::string row;
        for (const auto& medal : {medals->BronzeMedal, medals->SilverMedal, medals->GoldMedal}) {
            const float alpha = medal->IsActiveSelf() ? medal->Get<engine::CanvasGroup>()->Alpha() : 0;
            row += alpha == 0 ? '.' : alpha < 1 ? '~' : 'x';
        }
        return row;
    }

    MedalAnimationHandler* medals = nullptr;
};

TEST_F(MedalAnimationTest, NewMedalsComeOneAfterTheOther) {
    medals->PlayMedalsAnimation(1, 3, 0);
    for (const char* row : {"x~.", "xx~", "xxx"}) {
        world.Run(0.25);
        EXPECT_EQ(Row(), row);
        world.Run(0.25);
    }
    EXPECT_EQ(medals->State(), Phase::PlayingMedalsAnimation);
    world.Run(2.1);
    EXPECT_EQ(medals->State(), Phase::Done);

    medals->PlayMedalsAnimation(2, 2, 1);
    EXPECT_EQ(medals->State(), Phase::Done);
    EXPECT_EQ(Row(), "xx.");
}

TEST_F(MedalAnimationTest, TheirPanelBringsTheOldOnesAndTheGoals) {
    const std::vector<CareerStarsData> goals = {{.value = 0}, {.value = 12}};
    medals->Initialize(2, 1, &goals);  // a worse result takes nothing away
    medals->autoPlay = true;
    medals->PlayBackgroundAnimation();
    world.Run(0.2);
    EXPECT_EQ(Row(), "~~.");
    EXPECT_EQ(medals->BronzeMedal->Position(), medals->BronzeMedalBase->Position());
    world.Run(0.5);
    EXPECT_EQ(Row(), "xx.");
    EXPECT_EQ(medals->State(), Phase::Done);
    EXPECT_EQ(medals->BronzeScore->GetText() + medals->SilverScore->GetText() + medals->GoldScore->GetText(), "Win12");
}

}  // namespace
