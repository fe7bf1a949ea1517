#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "ui/shell/Click3DController.h"
#include "ui/shell/UI3DManager.h"

using namespace engine;

namespace {

// Two scenes, "a" and "b", with one character each. In a second it comes in from x = -4 to 0, and leaves from 0 to 4;
// "wave" moves it from 0 to 2.
class UI3DManagerTest : public ::testing::Test {
protected:
    UI3DManagerTest() {
        SceneObject* object = World::Create("manager");
        object->SetActive(false);
        manager = object->AddComponent<UI3DManager>();
        manager->ui3dCameraGO = World::Create("camera");
        camera = manager->ui3dCameraGO->AddComponent<Camera>();
        for (const char* name : {"a", "b"}) {
            UI3DSceneDescriptor scene;
            scene.SceneName = name;
            scene.CameraPosition = MarkerAt(0);
            CharacterUI3DSceneData character;
            character.characterObject = World::Create(name);
            character.characterObject->SetActive(false);
            character.desiredPosition = MarkerAt(0);
            character.positionOffsetFor34 = {0, 1, 0};
            character.hideAtTheEnd = true;
            character.allAnimations = {Way("enter", -4, 0), Way("wave", 0, 2), Way("exit", 0, 4)};
            character.allAnimations[0].autoStartAtShow = true;
            character.allAnimations[2].autoStartAtHide = true;
            scene.CharactersData = {character};
            manager->allScenes.push_back(scene);
        }
        manager->OnAnimationEnded.Add([this](auto*, const auto& args) { ended += args.animationName + " "; });
        object->SetActive(true);
    }
    ~UI3DManagerTest() override { Screen::SetSize(540, 960); }

    static SceneObject* MarkerAt(float x) {
        SceneObject* marker = World::Create("marker");
        marker->SetPosition({x, 0, 0});
        return marker;
    }
    static UI3DTweenAnimation Way(const char* id, float from, float to) {
        UI3DTweenAnimation way;
        way.animationId = id;
        way.transformFrom = MarkerAt(from);
        way.transformTo = MarkerAt(to);
        way.duration = 1;
        return way;
    }
    const SceneObject& Character(int scene) { return *manager->allScenes[scene].CharactersData[0].characterObject; }
    float X(int scene) { return Character(scene).Position().x; }

    TestWorld world;
    UI3DManager* manager;
    Camera* camera;
    std::string ended;
};

TEST_F(UI3DManagerTest, OneSceneLeavesBeforeTheNextComes) {
    manager->ShowScene("nothing");
    EXPECT_EQ(manager->GetActualScene(), "");
    manager->ShowScene("a");
    world.Run(0.5);
    EXPECT_NEAR(X(0), -2, 0.1f);
    manager->ShowScene("b");
    EXPECT_TRUE(manager->PlayAnimation("wave") == false) << "it is about to leave";
    EXPECT_EQ(manager->GetPendingScene(), "b");
    world.Run(1.1);
    EXPECT_EQ(manager->GetActualScene(), "a");
    EXPECT_GT(X(0), 0.3f);
    EXPECT_FALSE(manager->HideScene());  // changes nothing
    world.Run(1);
    EXPECT_EQ(manager->GetActualScene(), "b");
    EXPECT_FALSE(Character(0).IsActive());
    EXPECT_TRUE(Character(1).IsActive());
    EXPECT_EQ(ended, "enter exit ");
    manager->ShowScene("a", true);
    EXPECT_EQ(manager->GetActualScene(), "a");
    EXPECT_TRUE(manager->HideScene(true));
    EXPECT_FALSE(camera->Owner().IsActive());
}

TEST_F(UI3DManagerTest, CharactersGoWaysById) {
    manager->ShowScene("a");
    EXPECT_TRUE(manager->PlayAnimation("wave"));  // after he has come in
    world.Run(1.6);
    EXPECT_NEAR(X(0), 1.1f, 0.15f);
    EXPECT_TRUE(manager->SkipAnimation("wave"));
    world.Run(0.1);
    EXPECT_EQ(X(0), 2) << "it has ended";
    EXPECT_TRUE(manager->PlayAnimation("wave"));
    EXPECT_FALSE(manager->PlayAnimation("dance", true));
    manager->HideScene();
    world.Run(1.1);
    EXPECT_EQ(manager->GetActualScene(), "") << "nothing holds it up";
    manager->ShowScene("a");
    manager->ShowScene("b", true, true);
    EXPECT_EQ(X(1), 0);
}

TEST_F(UI3DManagerTest, PlacesDependOnTheScreensForm) {
    struct {
        int width, height;
        float y, fieldOfView;
    } cases[] = {{540, 960, 0, 60}, {630, 960, 0.5f, 60}, {768, 1024, 1, 60}, {900, 900, 1, 60}, {480, 960, 0, 66}};
    for (bool isShown : {false, true})
        for (const auto& [width, height, y, fieldOfView] : cases) {
            Screen::SetSize(width, height);
            if (isShown)
                world.Run(0.02);
            else
                manager->ShowScene("a", true, true);
            EXPECT_NEAR(Character(0).Position().y, y, 1e-5f) << width;
            EXPECT_EQ(camera->fieldOfView, fieldOfView) << width;
        }
}

class Counter : public Component {
public:
    int taps = 0;
    void Tap() { ++taps; }
};
DESCRIBE(Counter) {
    METHODS(Tap);
}

TEST_F(UI3DManagerTest, ThingsInSpaceAreTapped) {
    SceneObject* thing = World::Create("thing");
    thing->SetPosition({0, 0, 5});
    thing->AddComponent<BoxCollider>();
    auto* heard = thing->AddComponent<Counter>();
    auto* taps = thing->AddComponent<Click3DController>();
    camera->Owner().SetActive(true);
    taps->referenceCamera = camera;
    taps->Caller = thing;
    taps->Function = "Tap";
    for (auto [from, to] : {std::pair(270.0f, 270.0f), {270.0f, 275.0f}, {270.0f, 320.0f}, {20.0f, 270.0f}}) {
        Input::Press(0, {from, 480});
        world.Run(0.02);
        Input::Release(0, {to, 480});
        world.Run(0.02);
    }
    EXPECT_EQ(heard->taps, 2);
}

}  // namespace
