#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "net/ClientTriggersManager.h"

using namespace engine;

namespace {

using Moment = ClientTriggerEventType;

class Triggers : public testing::Test {
protected:
    void Load() {
        auto describe = [](int id, Moment type, bool isSingle, const char* parameters) {
            return std::make_shared<ClientTriggerDescription>(ClientTriggerDescription{id, type, isSingle, parameters});
        };
        manager->SetData({describe(12, Moment::LevelUp, true, R"({"level": [5, 10]})"),
                          describe(30, Moment::MatchWon, false, R"({"tier": 4})")});
    }
    static std::string Stored(const char* suffix) { return Settings::Shared().GetText(Str("clntrg_", suffix)); }

    TemporaryData data;
    TestWorld world;
    ClientTriggersManager* manager = World::Create("Triggers")->AddComponent<ClientTriggersManager>();
};

}  // namespace

TEST_F(Triggers, MatchWhenEveryParameterIsNamed) {
    struct Case {
        const char* described;
        ClientTriggersManager::Parameters parameters;
        bool matches;
    };
    for (const Case& one : std::vector<Case>{{R"({"level": [5, 10]})", {{"level", 10}}, true},
                                             {R"({"level": [5, 10]})", {{"level", 7}}, false},
                                             {R"({"level": "5", "other": 1})", {{"level", 5}}, true},
                                             {R"({"level": 5.0})", {{"level", 5}}, true},
                                             {R"({"tier": 4})", {{"tier", 4}, {"mode", 1}}, false},
                                             {"{}", {}, true},
                                             {"[1", {{"level", 1}}, false}})
        EXPECT_EQ(ClientTriggersManager::ParametersMatch({.rawParameters = one.described}, one.parameters), one.matches)
            << one.described;
}

TEST_F(Triggers, StayPendingUntilTheyAreAcknowledged) {
    manager->Trigger(Moment::LevelUp, true, {{"level", 5}});  // waits for the descriptions
    Load();
    manager->Trigger(Moment::LevelUp, true, {{"level", 10}});  // unique
    manager->Trigger(Moment::MatchWon, false, {{"tier", 4}});
    manager->Trigger(Moment::MatchWon, false, {{"tier", 4}});
    EXPECT_EQ(Stored("_pndtrgs"), "12:0;30:1;30:2");

    manager->ReceiveAckFromServer(0);
    manager->ReceiveAckFromServer(2);
    Load();
    manager->Trigger(Moment::LevelUp, true, {{"level", 10}});  // single, and done
    manager->Trigger(Moment::MatchWon, false, {{"tier", 4}});
    EXPECT_EQ(Stored("_pndtrgs"), "30:1;30:3");
    EXPECT_EQ(Stored("_sntsngids"), "12");
}

TEST_F(Triggers, SkipStoredReportsThatAreUnreadableOrUnknown) {
    LogCapture log;
    Settings::Shared().SetText("clntrg__pndtrgs", "12:7;x:1;;99:8;30:9");
    Settings::Shared().SetInt("clntrg__uidcnt", 1'000'001);
    Load();
    manager->Trigger(Moment::MatchWon, false, {{"tier", 4}});
    EXPECT_EQ(Stored("_pndtrgs"), "12:7;30:9;30:0");
}
