#include <gtest/gtest.h>

#include "app/LocalizationManager.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/controls/Button.h"
#include "net/ServerConnection.h"
#include "protocol/item_won.h"
#include "screens/menu/connection/UINetworkError.h"
#include "tests/engine/UiTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

namespace {

using engine::SceneObject;
using engine::World;

class UIRootTest : public engine::UiTest {
protected:
    UIRootTest() : root(World::Create("root")->AddComponent<UIRoot>()) {
        TimeManager::Instance();
        world.Run(0.1);
    }
    engine::TemporaryData data;
    UIRoot* root;
};

TEST_F(UIRootTest, OnePressAFrameGetsThroughAndAllOfThemWhileTheGameIsPaused) {
    EXPECT_TRUE(UIRoot::IsInputValid());
    EXPECT_FALSE(UIRoot::IsInputValid());
    world.Run(0);
    EXPECT_TRUE(UIRoot::IsInputValid());
    TimeManager::Instance()->MasterSource()->Pause();
    world.Run(0.1);
    EXPECT_TRUE(UIRoot::IsInputValid() && UIRoot::IsInputValid());
}

TEST_F(UIRootTest, HandlersOfTheSamePressGetTheSameAnswer) {
    std::string answers;
    for (const char* name : {"left", "right"}) {
        auto* button = Add(name, {name[0] == 'l' ? 0.0f : 300.0f, 0, 200, 200})->Owner().AddComponent<engine::Button>();
        for (int i = 0; i < 2; ++i) button->onClick.Add([&] { answers += UIRoot::IsInputValid() ? 'y' : 'n'; });
    }
    for (int finger : {0, 1}) engine::Input::Press(finger, {finger * 300.0f + 100, 100});
    world.Run(0);
    for (int finger : {0, 1}) engine::Input::Release(finger, {finger * 300.0f + 100, 100});
    world.Run(0);
    EXPECT_EQ(answers, "yynn");
}

TEST_F(UIRootTest, TheHighestPanelIsInFront) {
    SceneObject* parent = World::Create("parent");
    std::vector<UIPanel*> panels;
    for (int i = 0; i < 4; ++i) {
        SceneObject* object = World::Create("panel", parent);
        object->SetActive(false);
        panels.push_back(object->AddComponent<UIPanel>());
        panels[static_cast<size_t>(i)]->particlesOrderInLayerAllowed = i * 2;
    }
    panels[0]->Owner().SetActive(true);
    EXPECT_TRUE(root->IsPanelActive());
    EXPECT_EQ(root->GetFrontPanel(false), nullptr);  // the first child never is
    for (int i : {3, 1, 2}) panels[static_cast<size_t>(i)]->Owner().SetActive(true);
    panels[3]->hasInputs = false;
    panels[3]->avoidParticlesCheck = true;
    EXPECT_EQ(root->GetFrontPanel(false), panels[3]);
    EXPECT_EQ(root->GetFrontPanel(true), panels[2]);
    world.Run(0);
    EXPECT_EQ(root->SiblingIndexPanel, 2);
    EXPECT_EQ(root->MaxParticlesOrderInLayerAllowed, 6);
    panels[3]->Owner().SetActive(false);
    EXPECT_EQ(root->MaxParticlesOrderInLayerAllowed, 4);
    parent->DestroyNow();
    EXPECT_FALSE(root->IsPanelActive());
}

TEST_F(UIRootTest, DurationsAreReadableInBothLanguages) {
    auto* texts = World::Create("texts")->AddComponent<LocalizationManager>();
    struct Case {
        float seconds;
        const char *persian, *english;
    };
    for (const Case& c : {Case{-5, "00 ثانیه", "00s"},
                          {59.9f, "59 ثانیه", "59s"},
                          {125, "02 دقیقه و 05 ثانیه", "02m 05s"},
                          {3600, "1 ساعت", "1h"},
                          {3725, "1 ساعت و 02 دقیقه", "1h 02m"},
                          {36000, "10 ساعت", "10h"}}) {
        texts->ChangeLanguage("fa");
        EXPECT_EQ(UIRoot::SecondsToTimeString(c.seconds), c.persian);
        texts->ChangeLanguage("en");
        EXPECT_EQ(UIRoot::SecondsToTimeString(c.seconds), c.english);
    }
    EXPECT_EQ(UIRoot::SecondsToTimeStringCapital(3601), "1H 0MIN");
    EXPECT_EQ(UIRoot::SecondsToTimeStringCapital(65), "1M 5SEC");
}

class Closing : public engine::Component {
public:
    void OnForcedRemove() { Owner().SetActive(false); }
};
DESCRIBE(Closing) {
    METHODS(OnForcedRemove);
}

TEST_F(UIRootTest, AChallengeClosesAllPanelsThatAnswer) {
    for (int i = 0; i < 3; ++i) World::Create("panel")->AddComponent<Closing>()->Owner().AddComponent<UIPanel>();
    EXPECT_TRUE(root->IsPanelActive());
    root->RemoveAllPanelsForChallenge();
    EXPECT_FALSE(root->IsPanelActive());
}

class Told : public engine::Component {
public:
    void OnCreate() override { heard += "created "; }
    void Setup() { heard += "told"; }
    std::string heard;
};
DESCRIBE(Told) {
    METHODS(Setup);
}

TEST_F(UIRootTest, APopupExistsWhenItIsToldWhatToShow) {
    SceneObject* pages = World::Create("pages");
    SceneObject* popup = World::Create("VipPassBoughtPopup", pages);
    popup->SetActive(false);
    popup->AddComponent<UIPopup>();
    auto* listener = popup->AddComponent<Told>();
    auto* manager = World::Create("manager")->AddComponent<UIManager>();
    manager->pagesRoot = pages;
    manager->AddPopup(popup->Get<UIPopup>());
    root->ShowVipPassBoughtPopup({});
    EXPECT_EQ(listener->heard, "created told");
    EXPECT_EQ(manager->FrontPopup(), popup->Get<UIPopup>());
}

TEST_F(UIRootTest, ANetworkErrorTakesThePlayerOffline) {
    using State = ServerConnection::ClientState;
    auto* connection = World::Create("connection")->AddComponent<ServerConnection>();
    connection->state = State::Offgame;
    root->ShowNetworkError(UINetworkError::NETWORK_NOT_REACHABLE);
    EXPECT_EQ(connection->state, State::Offgame);
    root->ShowNetworkError(UINetworkError::SERVER_PROBLEMS);
    EXPECT_EQ(connection->state, State::Offline);
}

TEST_F(UIRootTest, PanelsThatTheSceneLacksAreTold) {
    engine::LogCapture log;
    root->ShowWheelPanel();
    root->RemoveWheelPanel();
    EXPECT_TRUE(log.Has("WheelPanel isn't in the scene"));
    EXPECT_FALSE(log.Has("", engine::LogLevel::Error));
}

}  // namespace
