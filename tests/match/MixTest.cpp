// The sound of practice, as it reaches the loudspeakers in each frame.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/storage/TemporaryData.h"
#include "match/GameplayManager.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "stage/camera/CameraManager.h"

namespace {

using engine::Vector2;

class MixTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(engine::Audio::OpenForListening());
        engine::World::LoadSceneNow("main");
        GameManager::Instance()->ResetGameplay();
        Data().wallManager->HideWall();
        Data().targetsManager->cleanAllTarget();
    }
    void TearDown() override { engine::Audio::Close(); }
    static StateData& Data() { return GameplayManager::Get()->GetStateData(); }

    // Runs the game for some frames, and returns how loud they were, in dB.
    double Hear(int frames) {
        double sum = 0, count = 0;
        for (int i = 0; i < frames; ++i) {
            world.Run(1.0 / 60);
            for (float sample : engine::Audio::Listen(1.0 / 60)) {
                sum += sample * sample;
                count += 1;
                peak = std::max(peak, std::abs(sample));
            }
        }
        return 10 * std::log10(sum / count + 1e-12);
    }

    void ShootAt(const engine::Vector3& point) {
        const Vector2 from = Vector2(0.5f, 0.18f) * engine::Screen::Size();
        const Vector2 to =
            static_cast<Vector2>(Data().cameraManager->cam()->WorldToViewport(point)) * engine::Screen::Size();
        engine::Input::Press(0, from);
        for (float i = 1; i <= 8; ++i) {
            Hear(1);
            engine::Input::Move(0, Lerp(from, to, i / 8));
        }
        Hear(1);
        engine::Input::Release(0, to);
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    float peak = 0;
};

TEST_F(MixTest, KickAndNetStandOutFromTheCrowdAtTheirMoments) {
    const double crowd = Hear(60);
    EXPECT_GT(crowd, -42);
    const BallPhysics& ball = *Data().ballPhysics;
    const engine::Vector3 spot = ball.GetPosition();
    ShootAt({1, 1.2f, -20});
    double before = -120, now = -120;
    for (int i = 0; i < 200 && Distance(ball.GetPosition(), spot) < 0.05f; ++i) {
        before = std::max(before, now);
        now = Hear(1);
    }
    const double kick = std::max(now, Hear(2));
    EXPECT_GT(kick, crowd + 15);
    EXPECT_GT(kick, before + 6) << "it is heard before the ball leaves";
    for (int i = 0; i < 200 && ball.firstNetHit; ++i) Hear(1);
    EXPECT_GT(Hear(9), crowd + 8);
    EXPECT_LT(peak, 0.9f);
}

TEST_F(MixTest, NothingIsHeardInAPauseOrWithSoundsOff) {
    GameAudioManager& audio = *GameAudioManager::Instance();
    Hear(11 * 60);  // the crowd is singing by now
    TimeManager::Instance()->MasterSource()->Pause();
    Hear(2);
    EXPECT_LT(Hear(30), -90);
    TimeManager::Instance()->MasterSource()->Resume();
    EXPECT_GT(Hear(30), -42);
    audio.DisableSounds();
    ShootAt({1, 1.2f, -20});
    EXPECT_LT(Hear(150), -90);
    audio.EnableSounds();
    EXPECT_GT(Hear(30), -42);
}

TEST_F(MixTest, ManySoundsAtOnceDontClip) {
    for (float volume = 1; volume > 0.9f; volume -= 0.0125f)
        GameAudioManager::Instance()->PlaySound("menu_career_crowd", volume);
    Hear(60);
    EXPECT_LT(peak, 1.001f);
}

}  // namespace
