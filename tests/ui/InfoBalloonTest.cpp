#include <gtest/gtest.h>

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/InfoBalloonImage.h"
#include "ui/widgets/InfoBalloonShower.h"
#include "ui/widgets/ShowInfoBalloon.h"

using namespace engine;

// In the gallery, where three buttons explain something.
TEST(InfoBalloon, PointsAtWhatItExplainsUntilItIsHidden) {
    TemporaryData data;
    TestWorld world;
    World::Create("texts")->AddComponent<LocalizationManager>();
    ASSERT_TRUE(World::LoadSceneNow("gallery/Texts"));
    world.Run(0.1);
    auto balloons = [](bool all) { return World::FindAll<InfoBalloonImage>(all); };
    auto toggle = [](const char* button) { World::Find(button)->Send("Toggle"); };
    auto distance = [](InfoBalloonImage* balloon, const char* button) {  // from the tip to the middle of the upper edge
        auto corners = RectTransform::Of(*World::Find(button))->WorldCorners();
        return (balloon->bottomPivot->Owner().Position() - (corners[1] + corners[2]) * 0.5f).Length();
    };

    toggle("Start");
    ASSERT_EQ(balloons(false).size(), 1u);
    InfoBalloonImage* balloon = balloons(false)[0];
    EXPECT_LT(distance(balloon, "Start"), 0.01f);
    float height = balloon->content->Height();
    balloon->SetMaxWidth(150);
    world.Run(0.5);
    EXPECT_GT(balloon->content->Height(), height);
    EXPECT_LT(distance(balloon, "Start"), 0.01f) << "also when the text takes more lines";

    toggle("Start");
    world.Run(0.5);
    EXPECT_TRUE(balloons(false).empty());

    toggle("Middle");  // for three seconds
    EXPECT_EQ(balloons(true).size(), 1u) << "the same one again";
    world.Run(2.8);
    EXPECT_EQ(balloons(false).size(), 1u);
    world.Run(0.8);
    EXPECT_TRUE(balloons(false).empty());
    toggle("Middle");
    toggle("End");
    EXPECT_EQ(balloons(false).size(), 2u);
    World::Find("Texts")->SetActive(false);
    World::FindFirst<InfoBalloonShower>()->Owner().FindBelow("Texts")->SetActive(true);
    EXPECT_TRUE(balloons(false).empty()) << "they go with the page";
}
