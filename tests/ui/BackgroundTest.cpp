#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/UIManager.h"

using namespace engine;
using States = UIBackgroundController::States;

// "b" the background, "B" the background of bags, "h" the hub's things, "l" the game's name, "L" when it can be read.
TEST(Background, EachPageHasItsOwn) {
    TestWorld world;
    TimeManager::Instance();
    world.Run(0.1);
    auto* manager = World::Create("manager")->AddComponent<UIManager>();
    SceneObject* object = World::Create("background");
    object->SetActive(false);
    auto* controller = object->AddComponent<UIBackgroundController>();
    controller->background = World::Create("picture");
    auto* picture = controller->background->AddComponent<UIImage>();
    controller->backgroundBags = World::Create("bags");
    controller->backgroundBags->SetActive(false);
    controller->hubElementsGO = World::Create("hub");
    controller->logoCanvasGroup = World::Create("logo")->AddComponent<CanvasGroup>();
    object->SetActive(true);
    auto shown = [&] {
        const CanvasGroup& logo = *controller->logoCanvasGroup;
        return std::string(controller->background->IsActive() ? "b" : "") +
               (controller->backgroundBags->IsActive() ? "B" : "") +
               (controller->hubElementsGO->IsActive() ? "h" : "") +
               (!logo.Owner().IsActive() ? ""
                : logo.Alpha() == 1      ? "L"
                                         : "l");
    };
    world.Run(0.1);
    EXPECT_EQ(shown(), "");
    struct {
        const char *page, *shown;
    } cases[] = {{"MainPage", "bL"},           {"SomePage", "bL"},   {"HubPage", "bh"},
                 {"ChallengeTiersPage", "bl"}, {"HubPage", "bh"},    {"OpenBagPage", "Bl"},
                 {"MainPage", "bL"},           {"RewardPage", "bl"}, {"IngamePage", ""}};
    for (const auto& [page, wanted] : cases) {
        manager->OnChangingPage.Invoke(manager, {page});
        world.Run(0.1);
        EXPECT_EQ(shown(), wanted) << page;
    }
    picture->SetColor(Color::Black());
    controller->SetState(States::Offgame_MainPage);
    world.Run(0.25);
    EXPECT_NEAR(picture->GetColor().r, 0.5f, 0.05f);
    controller->background->SetActive(false);
    controller->SetState(States::Offgame_MainPage);  // is in it already
    EXPECT_EQ(shown(), "L");
}
