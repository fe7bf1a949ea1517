#include <gtest/gtest.h>

#include "core/Signal.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace {

using engine::SceneObject;
using engine::World;
using Vosk::Core::Signal;

std::string heard;
Signal bell;

class Ear : public engine::Component {
public:
    Signal onHear;
    void Hear() { heard += Owner().Name(); }
    void Count(int number) { heard += Owner().Name() + engine::ToText(number); }
    void Fail() { throw std::runtime_error("deaf"); }
    void Change() {
        Hear();
        for (const char* name : {"B", "C"}) bell.RemoveTarget(World::Find(name));
        bell.AddTarget(*World::Find("D"), "Hear");
        if (heard.size() == 1) bell.Invoke();
    }
};
DESCRIBE(Ear) {
    FIELDS(onHear);
    METHODS(Hear, Count, Fail, Change);
}

class SignalTest : public testing::Test {
protected:
    SignalTest() {
        heard.clear();
        bell = {};
        for (const char* name : {"A", "B", "C", "D"}) World::Create(name)->AddComponent<Ear>();
    }
    static SceneObject& Object(const char* name) { return *World::Find(name); }
    engine::TestWorld world;
};

TEST_F(SignalTest, TargetsAreCalledInOrderWhateverHappensToOthers) {
    engine::LogCapture log;
    for (const char* name : {"C", "A", "B", "A"}) bell.AddTarget(Object(name), "Hear");
    bell.AddTarget(Object("A"), "NoSuchMethod");
    bell.AddTarget(Object("A"), "Fail");
    bell.AddTarget(Object("D"), "Count");
    Object("B").DestroyNow();
    bell.Invoke(7);
    EXPECT_EQ(heard, "CAAD7");
    EXPECT_TRUE(log.Has("deaf"));
    bell.RemoveTarget(&Object("A"), "Hear");
    EXPECT_EQ(bell.Targets().size(), 5u);
    bell.RemoveTarget(nullptr);  // removes destroyed targets
    EXPECT_EQ(bell.Targets().size(), 4u);
}

TEST_F(SignalTest, ChangesByAHandlerCountFromTheNextCallOn) {
    for (const char* name : {"B", "C"}) bell.AddTarget(Object(name), "Hear");
    bell.AddTarget(Object("A"), "Change");
    bell.AddTarget(Object("B"), "Hear");
    heard = "";
    bell.Invoke();
    EXPECT_EQ(heard, "BCAB");
    heard = "";
    bell.Invoke();  // A calls again from inside
    EXPECT_EQ(heard, "AADDD");
}

TEST_F(SignalTest, ContentNamesItsTargetsAndIsCheckedForThem) {
    const std::string before = engine::Content::Folder();
    engine::Content::SetFolder("tests/core/content");
    engine::LogCapture log;
    World::LoadSceneNow("signals");
    SceneObject& panel = Object("Panel");
    panel.Get<Ear>()->onHear.Invoke(3);
    EXPECT_EQ(heard, "PanelButton3A");
    heard.clear();
    World::Clone(panel)->Get<Ear>()->onHear.Invoke(4);
    panel.DestroyNow();
    EXPECT_EQ(heard, "PanelButton4A");
    std::string problems;
    for (const std::string& problem : engine::Content::TakeProblems()) problems += problem + "\n";
    EXPECT_EQ(problems,
              "scenes/signals.xml:9: nothing on Broken answers to Haer\n"
              "scenes/signals.xml:10: there is no object 'Nobody'\n");
    engine::Content::SetFolder(before);
}

}  // namespace
