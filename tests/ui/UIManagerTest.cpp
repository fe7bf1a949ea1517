#include <gtest/gtest.h>

#include <thread>

#include "core/TaskExecutorScript.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPopup.h"

namespace {

using engine::SceneObject;
using engine::World;

std::string heard;

// Records each signal of its object, and whether the object was active.
class Listener : public engine::Component {
public:
    void Enter(UIPage* page) { Hear("enters", *page); }
    void Exit(UIPage* page) { Hear("to " + UIManager::Get()->NextPage()->Owner().Name() + " exits", *page); }
    void Show(UIPopup* popup) { Hear("shows", *popup); }
    void Hide(UIPopup* popup) { heard += popup->Owner().Name() + " hides; "; }
    void Remove(UIPopup* popup) { Hear("leaves", *popup); }

private:
    static void Hear(const std::string& what, const Component& who) {
        heard += who.Owner().Name() + " " + what + (who.Owner().IsActive() ? "; " : " unseen; ");
    }
};
DESCRIBE(Listener) {
    METHODS(Enter, Exit, Show, Hide, Remove);
}

class UIManagerTest : public testing::Test {
protected:
    UIManagerTest() {
        SceneObject* root = World::Create("root");
        for (const char* name : {"A", "B", "C"}) {
            auto* page = Add<UIPage>(name, root);
            page->onEnter.AddTarget(page->Owner(), "Enter");
            page->onExit.AddTarget(page->Owner(), "Exit");
            page->keepInStack = true;
            page->hasBackButton = page->Owner().Name() != "A";
        }
        for (const char* name : {"P", "Q", "R"}) {
            auto* popup = Add<UIPopup>(name, root);
            popup->onShow.AddTarget(popup->Owner(), "Show");
            popup->onHide.AddTarget(popup->Owner(), "Hide");
            popup->onRemoveFromStack.AddTarget(popup->Owner(), "Remove");
        }
        SceneObject* object = World::Create("manager");
        object->SetActive(false);
        manager = object->AddComponent<UIManager>();
        manager->pagesRoot = root;
        object->SetActive(true);
        heard.clear();
    }
    template <class T>
    static T* Add(const char* name, SceneObject* root) {
        SceneObject* object = World::Create(name, root);
        object->SetActive(false);
        object->AddComponent<Listener>();
        return object->AddComponent<T>();
    }
    static std::string Heard() { return std::exchange(heard, {}); }
    bool IsPaused() const { return TimeManager::Instance()->MasterSource()->IsPaused(); }

    engine::TestWorld world;
    UIManager* manager;
};

TEST_F(UIManagerTest, PagesEnterAndLeaveInOrderByNameAndByPage) {
    manager->OnChangingPage.Add(
        [](UIManager*, const auto& args) { heard += "changing to " + args.newPageName + "; "; });
    manager->GoToPage("A");
    EXPECT_EQ(Heard(), "changing to A; A enters; ");
    manager->GoToPage("B");
    EXPECT_EQ(Heard(), "A to B exits; changing to B; B enters; ");
    manager->GoToPage(manager->GetPage("C"));
    EXPECT_EQ(Heard(), "B to C exits; changing to C; C enters; ");
    manager->GoToPage("C");
    EXPECT_EQ(Heard(), "C to C exits; changing to C; C enters; ");
    const engine::LogCapture log;
    manager->GoToPage("nowhere");
    EXPECT_TRUE(log.Has("there is no page 'nowhere'", engine::LogLevel::Error));
    EXPECT_EQ(Heard(), "C to C exits; changing to nowhere; ");
    EXPECT_EQ(manager->ActivePageName() + "<" + manager->PreviousPageName(), "<C");
    manager->GoToPage(static_cast<UIPage*>(nullptr));
    manager->GoBack();
    EXPECT_EQ(Heard().substr(0, 14), "changing to C;");
}

TEST_F(UIManagerTest, TheWayBackHoldsEachPageOnce) {
    for (const char* name : {"A", "B", "C"}) manager->GoToPage(name);
    manager->GoBack();
    EXPECT_EQ(manager->ActivePageName(), "B");
    manager->GoBack();
    EXPECT_EQ(manager->ActivePageName(), "A");
    EXPECT_FALSE(manager->CanGoBack());
    manager->GoBack();
    EXPECT_EQ(manager->ActivePageName(), "A");
    for (const char* name : {"B", "C", "B", "C"}) manager->GoToPage(name);
    for (const char* name : {"B", "C", "A"}) EXPECT_EQ(manager->PopPreviousPageFromStack()->Owner().Name(), name);
}

TEST_F(UIManagerTest, APausedPageComesBackBeforeItIsLeft) {
    manager->GoToPage("A");
    manager->PauseCurrentPage();
    EXPECT_FALSE(manager->ActivePage()->Owner().IsActive());
    Heard();
    manager->GoToPage("B");
    EXPECT_EQ(Heard(), "A to B exits; B enters; ");
}

TEST_F(UIManagerTest, OnlyTheFrontPopupShows) {
    manager->PushPopup("P");
    manager->PushPopup("Q");
    EXPECT_EQ(Heard(), "P shows; P hides; Q shows; ");
    manager->EnqueuePopup("R");
    EXPECT_EQ(Heard(), "");
    EXPECT_TRUE(manager->RemovePopupFromStack("P"));
    EXPECT_EQ(Heard(), "P leaves; ");
    EXPECT_TRUE(manager->PopPopup());
    EXPECT_EQ(Heard(), "Q leaves; Q hides; R shows; ");
    manager->PushPopup("Q");
    Heard();
    EXPECT_TRUE(manager->BringPopupToFront("R"));
    EXPECT_EQ(Heard(), "Q hides; R shows; ");
    EXPECT_TRUE(manager->BringPopupToFront("R"));
    EXPECT_FALSE(manager->BringPopupToFront("P"));
    EXPECT_FALSE(manager->RemovePopupFromStack("nobody"));
    EXPECT_EQ(Heard(), "");
    manager->ClearPopups();
    EXPECT_EQ(Heard(), "R leaves; R hides; Q shows; Q leaves; Q hides; ");
    EXPECT_FALSE(manager->PopPopup());
    for (const char* name : {"P", "Q"}) manager->PushPopup(name);
    Heard();
    manager->RemovePopup(manager->GetPopup("Q"));
    EXPECT_EQ(Heard(), "Q leaves; Q hides; P shows; ");
    EXPECT_EQ(manager->GetPopup("Q"), nullptr);
}

TEST_F(UIManagerTest, EachPausingPopupInTheStackHoldsTheGameOnce) {
    manager->GetPopup("R")->pausesGame = false;
    for (const char* name : {"P", "P", "R"}) manager->PushPopup(name);
    manager->EnqueuePopup("Q");
    for (bool paused : {true, true, true, false}) {
        manager->PopPopup();
        EXPECT_EQ(IsPaused(), paused);
    }
    manager->PushPopup("P");
    manager->PushPopup("Q");
    manager->Owner().AddComponent<Listener>();
    manager->GetPopup("Q")->onRemoveFromStack.AddTarget(manager->Owner(), "Remove");
    heard.clear();
    manager->GetPopup("Q")->Owner().DestroyNow();  // counts as closed
    EXPECT_EQ(Heard(), "Q hides; Q leaves unseen; P shows; ");
    EXPECT_EQ(manager->FrontPopup(), manager->GetPopup("P"));
    EXPECT_TRUE(manager->FrontPopup()->Owner().IsActive());
    manager->FrontPopup()->pausesGame = false;  // too late for this time
    manager->PopPopup();
    EXPECT_FALSE(IsPaused());
}

TEST_F(UIManagerTest, AnAnswerFromAnotherThreadClosesAPopupThatHoldsTheGame) {
    World::Create("queue")->AddComponent<TaskExecutorScript>();
    manager->PushPopup("P");
    world.Run(1);
    EXPECT_TRUE(IsPaused());
    std::thread([&] { TaskExecutorScript::ScheduleTask([&] { manager->PopPopup(); }); }).join();
    world.Run(0);
    EXPECT_FALSE(IsPaused());
    EXPECT_EQ(Heard(), "P shows; P leaves; P hides; ");
}

}  // namespace
