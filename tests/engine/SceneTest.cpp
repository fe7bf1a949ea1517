#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

enum class Mood { Plain, Merry };
template <>
struct EnumNames<Mood> {
    static constexpr EnumName<Mood> names[] = {{"Plain", Mood::Plain}, {"Merry", Mood::Merry}};
};
struct Prize {
    std::string name;
    int amount = 0;
};
DESCRIBE_RECORD(Prize) {
    FIELDS(name, amount);
}

static std::vector<std::string> story;

class Probe : public Component {
public:
    std::string label = "probe";
    float size = 0;
    Color color;
    Ref<Probe> friendly;
    std::vector<Ref<SceneObject>> friends;
    std::vector<Prize> prizes;
    Mood mood = Mood::Plain;
    int got = 0;

    void OnCreate() override { story.push_back(label + " created"); }
    void OnEnable() override { story.push_back(label + " enabled"); }
    void OnStart() override { story.push_back(label + " started"); }
    void OnDisable() override { story.push_back(label + " disabled"); }
    void OnEnd() override { story.push_back(label + " ended"); }

    void Plain() { got = 1; }
    void WithNumber(int number) { got = number; }
    void Both() { got = 10; }
    void Both(int number) { got = number; }
    int Answer() const { return 42; }
    void Several(const std::string& name, int number, Ref<Probe> other) {
        got = number + static_cast<int>(name.size()) + (other ? 100 : 0);
    }
    void Fails() { throw std::runtime_error("on purpose"); }
};
DESCRIBE(Probe) {
    FIELDS(label, size, color);
    type.Field("friend", &Self::friendly);
    FIELDS(friends, prizes, mood);
    METHODS(Plain, WithNumber);
    type.Method("Both", static_cast<void (Probe::*)()>(&Self::Both));
    type.Method("Both", static_cast<void (Probe::*)(int)>(&Self::Both));
    METHODS(Answer, Several, Fails);
}

class SubProbe : public Probe {
public:
    int frames = 0, steps = 0;
    void OnFixedStep() override { ++steps; }
    void OnFrame() override { ++frames; }
};
DESCRIBE(SubProbe, Probe) {
    type.FrameOrder(5);
}

class SceneTest : public testing::Test {
protected:
    void SetUp() override { story.clear(); }
    Probe* Add(const char* name, SceneObject* parent = nullptr) {
        auto* probe = World::Create(name, parent)->AddComponent<Probe>();
        probe->label = name;
        return probe;
    }
    TestWorld world;
};

TEST_F(SceneTest, SwitchingWorksAtOnceOverTheSubtree) {
    Probe* parent = Add("parent");
    SceneObject* hidden = World::Create("hidden", &parent->Owner());
    hidden->SetActive(false);
    Probe* child = hidden->AddComponent<Probe>();
    child->label = "child";
    story.clear();
    hidden->SetActive(true);
    EXPECT_EQ(story, (std::vector<std::string>{"child created", "child enabled"}));
    world.Run(0.1);
    parent->Owner().SetActive(false);
    EXPECT_TRUE(hidden->IsActiveSelf());
    EXPECT_FALSE(hidden->IsActive());
    parent->Owner().DestroyNow();
    EXPECT_EQ(story, (std::vector<std::string>{"child created", "child enabled", "parent started", "child started",
                                               "parent disabled", "child disabled", "child ended", "parent ended"}));
}

TEST_F(SceneTest, ReferencesReadAsNoneAfterTheEnd) {
    Ref<Probe> ref = Add("probe");
    ref->Owner().Destroy();
    EXPECT_TRUE(ref);  // alive until the frame is over
    world.Run(0);
    EXPECT_FALSE(ref);
    EXPECT_TRUE(ref.WasSet());
    EXPECT_THROW(ref->Plain(), std::runtime_error);
    EXPECT_FALSE(Ref<Probe>(Add("next in the slot")) == ref);
}

TEST_F(SceneTest, CallsByNameTakeTheFormThatFits) {
    struct Case {
        const char* method;
        Value argument;
        int got;
    };
    for (const Case& c : {Case{"Plain", {}, 1},
                          {"Plain", 5, 1},
                          {"WithNumber", 7, 7},
                          {"WithNumber", {}, 0},
                          {"WithNumber", "8", 8},
                          {"Both", {}, 10},
                          {"Both", 3, 3},
                          {"Several", Values{"four", 5, Add("other")}, 109},
                          {"Several", Values{"four", 5}, 9},
                          {"Several", "four", 4}}) {
        auto* probe = World::Create("probe")->AddComponent<SubProbe>();
        probe->got = -1;
        EXPECT_TRUE(probe->Owner().Send(c.method, c.argument));
        EXPECT_EQ(probe->got, c.got) << c.method;
    }
    Probe* probe = Add("probe");
    const MethodInfo* answer = probe->Type().FindMethod("Answer", false);
    EXPECT_EQ(answer->call(*answer, *probe, {}).As<int>(), 42);
    LogCapture log;
    EXPECT_FALSE(probe->Owner().Send("Nothing"));
    EXPECT_FALSE(log.Has("Nothing"));
    probe->Owner().Send("Nothing", {}, true);
    EXPECT_TRUE(log.Has("Nothing", LogLevel::Error));
    probe->Owner().Send("Fails");
    EXPECT_TRUE(log.Has("on purpose", LogLevel::Error));
    probe->Owner().SetActive(false);
    EXPECT_FALSE(probe->Owner().Send("Plain"));
}

TEST_F(SceneTest, FixedStepsFollowGameTimeAndStandStillAtScaleZero) {
    auto* probe = World::Create("probe")->AddComponent<SubProbe>();
    world.Run(1);
    EXPECT_EQ(probe->steps, 60);
    EXPECT_EQ(probe->frames, 60);
    Time::SetScale(0);
    Time::SetFixedDelta(0);
    world.Run(1);
    EXPECT_EQ(probe->steps, 60);
    Time::SetScale(1);
    Time::SetFixedDelta(1.0f / 60);
    world.Run(3, 3);  // one long frame counts as 1/12 s
    EXPECT_EQ(probe->steps, 65);
}

class Walker : public Component {
public:
    std::string trace;
    Routine Inner() {
        trace += "i";
        co_await NextFrame();
        trace += "I";
    }
    Routine Outer() {
        trace += "a";
        co_await Inner();
        trace += "b";
        co_await Seconds(0.5);
        trace += "c";
        co_await EndOfFrame();
        trace += "d";
    }
    Routine Fails() {
        co_await NextFrame();
        throw std::runtime_error("lost its way");
    }
    Routine StopsAll() {
        co_await NextFrame();
        StopAllRoutines();
        trace += "s";
        co_await NextFrame();
        trace += "never";
    }
    Routine WaitsFor(RoutineHandle other) {
        co_await other;
        trace += "w";
    }
};

TEST_F(SceneTest, RoutinesRunToTheirFirstWaitAndGoOnInOrder) {
    auto* walker = World::Create("walker")->AddComponent<Walker>();
    RoutineHandle outer = walker->StartRoutine(walker->Outer());
    walker->StartRoutine(walker->WaitsFor(outer));
    EXPECT_EQ(walker->trace, "ai");
    world.Run(0);
    EXPECT_EQ(walker->trace, "aiIb");
    Time::SetScale(0);
    world.Run(1);
    EXPECT_EQ(walker->trace, "aiIb");
    Time::SetScale(1);
    world.Run(0.5);
    EXPECT_EQ(walker->trace, "aiIbcd");
    EXPECT_FALSE(outer.IsRunning());
    world.Run(0);
    EXPECT_EQ(walker->trace, "aiIbcdw");
}

TEST_F(SceneTest, RoutinesEndWithTheirObjectOrWhenStopped) {
    auto* walker = World::Create("walker")->AddComponent<Walker>();
    RoutineHandle handle = walker->StartRoutine(walker->Outer());
    walker->Owner().SetActive(false);
    EXPECT_FALSE(handle.IsRunning());
    walker->Owner().SetActive(true);
    walker->trace.clear();
    walker->StartRoutine(walker->StopsAll());
    RoutineHandle other = walker->StartRoutine(walker->Outer());
    LogCapture log;
    auto* second = World::Create("second")->AddComponent<Walker>();
    second->StartRoutine(second->Fails());
    world.Run(1);
    EXPECT_EQ(walker->trace, "ais");
    EXPECT_FALSE(other.IsRunning());
    EXPECT_TRUE(log.Has("lost its way", LogLevel::Error));
}

TEST_F(SceneTest, PlacesFollowTheFamily) {
    SceneObject* parent = World::Create("parent");
    SceneObject* child = World::Create("child", parent);
    child->SetLocalPosition({0, 0, 1});
    parent->SetPosition({5, 0, 0});
    parent->SetAngles({0, 90, 0});
    EXPECT_LT(Distance(child->Position(), {6, 0, 0}), 1e-5f);
    unsigned stamp = child->PlaceStamp();
    parent->Translate({0, 1, 0});
    EXPECT_NE(child->PlaceStamp(), stamp);
    Vector3 before = child->Position();
    child->SetParent(nullptr);
    EXPECT_LT(Distance(child->Position(), before), 1e-5f);
    child->SetParent(parent, false);
    EXPECT_LT(Distance(child->LocalPosition(), before), 1e-5f);
}

class ContentTest : public SceneTest {
protected:
    ContentTest() : before_(Content::Folder()) { Content::SetFolder("tests/engine/content"); }
    ~ContentTest() override { Content::SetFolder(before_); }
    std::string before_;
};

TEST_F(ContentTest, ScenesBringFieldsReferencesAndAmendedTemplates) {
    ASSERT_TRUE(World::LoadSceneNow("probes"));
    EXPECT_TRUE(Content::TakeProblems().empty());
    SceneObject* root = World::FindWithTag("Top");
    Probe* probe = root->Get<Probe>();
    EXPECT_EQ(root->Layer(), Layers::Number("Ball"));
    EXPECT_EQ(probe->size, 1.5f);
    EXPECT_EQ(probe->color.Bytes(), 0xFF00C8FFu);
    EXPECT_EQ(probe->mood, Mood::Merry);
    EXPECT_EQ(probe->prizes[1].name + ToText(probe->prizes[1].amount), "cash7");
    EXPECT_EQ(probe->friendly->label, "sleeper");
    EXPECT_EQ(probe->friends[1]->Path(), "Root/Mine/Title");
    SceneObject* mine = root->FindChild("Mine");
    EXPECT_EQ(mine->LocalPosition(), Vector3(0, 0, 9));
    EXPECT_EQ(mine->Get<Probe>()->label, "from the template");
    EXPECT_EQ(mine->Get<Probe>()->size, 4);
    EXPECT_EQ(mine->Get<Probe>()->friendly->label, "amended");
    EXPECT_EQ(mine->ChildCount(), 2);
    EXPECT_EQ(story[0], "root created");
    EXPECT_EQ(story.size(), 6u);  // the inactive object isn't created
}

TEST_F(ContentTest, ClonesPointIntoThemselves) {
    SceneObject* first = World::Clone("Panel");
    SceneObject* second = World::Clone(*first);
    EXPECT_EQ(second->Get<Probe>()->friendly, second->FindChild("Title")->Get<Probe>());
    EXPECT_EQ(second->Get<Probe>()->label, "from the template");
    EXPECT_TRUE(second->IsActive());
    EXPECT_EQ(story.size(), 8u);
}

TEST_F(ContentTest, ProblemsNameFileAndLine) {
    LogCapture log;
    World::LoadSceneNow("broken");
    std::string all;
    for (const std::string& problem : Content::TakeProblems()) all += problem + "\n";
    for (const char* part :
         {"broken.xml:3: Probe has no field 'labl'", "broken.xml:3: 'wide'",
          "broken.xml:4: there is no object 'Nobody'", "broken.xml:5: no component is called NoSuchThing"})
        EXPECT_NE(all.find(part), all.npos) << part << " in\n" << all;
    EXPECT_FALSE(World::LoadSceneNow("nowhere"));
}

}  // namespace engine
