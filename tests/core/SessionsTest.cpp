#include <gtest/gtest.h>

#include <cmath>

#include "core/native/AndroidNativePlugins.h"
#include "core/sessions/DateTimeManager.h"
#include "core/sessions/SessionsManager.h"
#include "core/storage/PersistentData.h"
#include "engine/base/Workers.h"
#include "engine/net/Http.h"
#include "engine/scene/Time.h"
#include "engine/storage/TemporaryData.h"

namespace {

using engine::DateTime;
using engine::TimeSpan;
using engine::World;

std::string heard;

class Neighbour : public engine::Component {
public:
    void OnSessionBegin() { heard += "begin "; }
    void OnSessionEnd() { heard += "end "; }
    void OnTimerExpired(SessionsManager::Timer timer) { heard += timer.id + " "; }
};
DESCRIBE(Neighbour) {
    METHODS(OnSessionBegin, OnSessionEnd, OnTimerExpired);
}

// The device's date can be changed without its other clocks.
class SettableClock : public engine::ManualClock {
public:
    double ahead = 0;
    int64_t UnixMicroseconds() override { return ManualClock::UnixMicroseconds() + static_cast<int64_t>(ahead * 1e6); }
};

class SessionsTest : public testing::Test {
protected:
    SessionsTest() {
        World::Clear();
        engine::Time::UseClock(&clock);
        engine::Http::SetTransport([this](const engine::HttpRequest&) {
            return answers ? engine::HttpReply{.status = 200, .body = answer}
                           : engine::HttpReply{.error = "no network"};
        });
        answer = engine::Str(R"({"error":"ok","data":)", clock.UnixMicroseconds() / 1'000'000, "}");
        heard.clear();
    }
    ~SessionsTest() override {
        World::Clear();
        engine::Http::SetTransport(nullptr);
        engine::Time::UseClock(nullptr);
    }

    void Run(double seconds, double frame = 0.1) {
        for (int i = 0; i < std::max(1, engine::RoundToInt(seconds / frame)); ++i) {
            clock.Advance(frame);
            World::RunFrame();
            engine::Workers::WaitForAll();
        }
    }
    void Start(bool offline = true) {  // restarts the game
        World::Clear();
        AndroidNativePlugins::SetOfflineBackendActive(offline);
        engine::SceneObject* object = World::Create("Sessions");
        dates = object->AddComponent<DateTimeManager>();
        object->AddComponent<Neighbour>();
        sessions = object->AddComponent<SessionsManager>();
        Run(0);
    }
    static double Minutes(TimeSpan span) { return std::round(span.TotalSeconds() / 6) / 10; }

    SettableClock clock;
    engine::TemporaryData data;
    std::atomic<bool> answers = true;
    std::string answer;
    DateTimeManager* dates = nullptr;
    SessionsManager* sessions = nullptr;
};

TEST_F(SessionsTest, SessionsAndTimersGoOnFromRunToRun) {
    Start();
    EXPECT_TRUE(sessions->IsFirstSession());
    EXPECT_TRUE(sessions->IsCurrentSessionBeginValid());
    EXPECT_EQ(sessions->GetSecondsPassedSinceLastSessionEnd(), 0);
    sessions->SetTimer("hour", TimeSpan::FromSeconds(3600), true);
    sessions->SetTimer("day", TimeSpan::FromSeconds(86400), true);
    Run(1800, 1);
    World::NotifyPause(true);
    clock.Advance(600);
    World::NotifyPause(false);
    EXPECT_FALSE(sessions->IsFirstSession());
    EXPECT_EQ(sessions->GetSecondsPassedSinceLastSessionEnd(), 600);
    SessionsManager::Timer timer;
    EXPECT_TRUE(sessions->TryGetTimer("hour", timer));
    EXPECT_EQ(Minutes(timer.remainingTime), 20);
    EXPECT_EQ(Minutes(timer.elapsedTime), 40);
    World::Quit();
    EXPECT_EQ(heard, "begin end begin end ");

    heard.clear();
    clock.Advance(7200);
    Start();
    EXPECT_EQ(heard, "hour begin ");
    EXPECT_NEAR(sessions->GetSecondsPassedSinceLastSessionEnd(), 7200, 1);
    EXPECT_FALSE(sessions->HasTimer("hour"));
    EXPECT_TRUE(sessions->HasTimer("day"));
    int days = -1;
    Run(2 * 86400, 3600);
    EXPECT_TRUE(sessions->GetDaysPassedSinceFirstSession(days));
    EXPECT_EQ(days, 2);
    EXPECT_EQ(heard, "hour begin day ");

    World::Quit();
    DateTime end = Vosk::Core::PersistentData::Implementation().GetUtcDate("lsed");
    clock.ahead = -10 * 86400;  // somebody turns the clock back
    Start();
    World::Quit();
    EXPECT_EQ(Vosk::Core::PersistentData::Implementation().GetUtcDate("lsed"), end);
}

TEST_F(SessionsTest, TimersAreChangedAndExpireFromTheLastOn) {
    Start();
    heard.clear();
    sessions->SetTimer("a", TimeSpan::FromSeconds(600), true);
    Run(300);
    sessions->SetTimer("a", TimeSpan::FromSeconds(3600), false);
    SessionsManager::Timer timer;
    sessions->TryGetTimer("a", timer);
    EXPECT_EQ(Minutes(timer.remainingTime), 55);
    EXPECT_EQ(Minutes(timer.expireDate - DateTime::UtcNow()), 60);

    sessions->SetAllTimers({{"one", {}, {}, {}}, {"two", {}, {}, TimeSpan::FromSeconds(9)}, {"three", {}, {}, {}}});
    EXPECT_EQ(heard, "three one ");
    ASSERT_EQ(sessions->GetAllTimers().size(), 1u);
    EXPECT_TRUE(sessions->RemoveTimer("two"));
    EXPECT_FALSE(sessions->RemoveTimer("two"));
    Vosk::Core::PersistentData::Implementation().SetInt("tc", 1'000'000'000);  // nobody counts that far
    Start();
    EXPECT_TRUE(sessions->GetAllTimers().empty());
}

TEST_F(SessionsTest, TheTimeServiceCorrectsTheDevicesClock) {
    clock.ahead = 3600;
    answers = false;
    Start(false);
    DateTime now, truth = DateTime::UtcNow() - TimeSpan::FromSeconds(3600);
    bool isValid;
    dates->GetDate(now, isValid);
    EXPECT_FALSE(isValid);
    EXPECT_EQ(now, DateTime::UtcNow());
    EXPECT_FALSE(sessions->IsCurrentSessionBeginValid());

    bool confirmed = true;
    int64_t seconds;
    DateTime last = now;
    dates->GetDeltaSecondsWithValidation(last, isValid, seconds, 2, [&](bool valid) { confirmed = valid; });
    Run(3);
    EXPECT_FALSE(confirmed);  // nobody answered in time

    answers = true;
    std::string good = answer;
    for (const char* bad : {R"({"error":"busy","data":1790000000})", R"({"error":"ok","data":5})", "oops"}) {
        answer = bad;
        World::NotifyPause(false);  // asks again
        Run(1);
        dates->GetDate(now, isValid);
        EXPECT_FALSE(isValid) << bad;
    }
    answer = good;
    World::NotifyPause(false);
    Run(1);
    dates->GetDate(now, isValid);
    EXPECT_TRUE(isValid);
    EXPECT_LT(std::abs((now - truth).TotalSeconds()), 10);
    clock.ahead = 100;  // the difference is small enough
    dates->GetDate(now, isValid);
    EXPECT_EQ(now, DateTime::UtcNow());
}

}  // namespace
