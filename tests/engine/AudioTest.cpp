#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <future>
#include <thread>
#include <utility>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/TemporaryData.h"

namespace engine {

// A steady tone of one second.
static const Sound& Tone() {
    static const Sound tone("tone", [] {
        std::vector<int16_t> samples(44100);
        for (size_t i = 0; i < samples.size(); ++i)
            samples[i] = static_cast<int16_t>(8000 * std::sin(0.06 * static_cast<double>(i)));
        return samples;
    }());
    return tone;
}

class AudioTest : public testing::Test {
protected:
    AudioSource* Add(const Sound* sound = &Tone()) {
        auto* source = World::Create("Source")->AddComponent<AudioSource>();
        source->SetClip(sound);
        return source;
    }
    TestWorld world;
};

TEST_F(AudioTest, EndsByTheClockWithoutADevice) {
    AudioSource* plain = Add();
    AudioSource* muted = Add();
    AudioSource* fast = Add();
    AudioSource* looped = Add();
    AudioSource* late = Add();
    AudioSource* empty = Add(nullptr);
    muted->mute = true;
    fast->SetPitch(2);
    looped->loop = true;
    for (AudioSource* source : {plain, muted, fast, looped, empty}) source->Play();
    late->PlayDelayed(1);
    EXPECT_FALSE(empty->IsPlaying());

    world.Run(0.6);
    EXPECT_TRUE(plain->IsPlaying() && muted->IsPlaying() && looped->IsPlaying() && late->IsPlaying());
    EXPECT_FALSE(fast->IsPlaying());
    EXPECT_NEAR(plain->Offset(), 0.6f, 0.02f);
    EXPECT_EQ(late->Offset(), 0);
    world.Run(0.6);
    EXPECT_FALSE(plain->IsPlaying() || muted->IsPlaying());
    EXPECT_EQ(plain->Offset(), 0);
    EXPECT_NEAR(looped->Offset(), 0.2f, 0.02f);
    EXPECT_NEAR(late->Offset(), 0.2f, 0.02f);
}

TEST_F(AudioTest, PausesResumesAndJumps) {
    AudioSource* source = Add();
    source->SetOffset(0.5f);
    source->Play();
    world.Run(0.2);
    source->Pause();
    world.Run(2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_NEAR(source->Offset(), 0.7f, 0.02f);

    source->Play();
    Audio::SetPaused(true);
    world.Run(2);
    Audio::SetPaused(false);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->Offset(), 0.7f, 0.02f);

    source->Play();  // from the beginning
    EXPECT_EQ(source->Offset(), 0);
    source->Owner().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, IsHeardFromItsPlace) {
    ASSERT_TRUE(Audio::OpenForListening());
    World::Create("Ear")->AddComponent<AudioListener>()->Owner().SetPosition({10, 0, 0});
    AudioSource* source = Add();
    source->loop = true;
    source->minDistance = 1;
    source->Play();

    struct Case {
        const char* what;
        float x, spatialBlend, volume, pan;
        bool mute;
        float left, right;  // fractions of the highest possible level
        bool linearRolloff = false;
        float maxDistance = 11;
    };
    constexpr float kBoth = 0.6f;
    const Case cases[] = {
        {"plain", 15, 0, 1, 0, false, kBoth, kBoth},
        {"too loud", 15, 0, 15, 0, false, kBoth, kBoth},
        {"soft", 15, 0, 0.5f, 0, false, kBoth / 2, kBoth / 2},
        {"muted", 15, 0, 1, 0, true, 0, 0},
        {"panned", 15, 0, 1, -1, false, 1, 0},
        {"near, to the right", 11, 1, 1, 0, false, 0, 1},
        {"twice as far, to the left", 8, 1, 1, 0, false, 0.5f, 0},
        {"half way, to the left", 4, 1, 1, 0, false, 0.5f, 0, true},
        {"too far", 30, 1, 1, 0, false, 0, 0, true},
        {"near, with nothing between near and far", 11, 1, 1, 0, false, 0, 1, true, 1},
        {"far, where far begins before near ends", 15, 1, 0.5f, 0, false, 0, 0.5f, false, 0.5f},
    };
    for (const Case& c : cases) {
        source->Owner().SetPosition({c.x, 0, 0});
        source->spatialBlend = c.spatialBlend;
        source->linearRolloff = c.linearRolloff;
        source->maxDistance = c.maxDistance;
        source->SetVolume(c.volume);
        source->SetPan(c.pan);
        source->mute = c.mute;
        world.Run(0.01);
        Audio::Listen(0.1);  // the device changes the volume gradually
        const std::vector<float> heard = Audio::Listen(0.1);
        float left = 0, right = 0;
        for (size_t i = 0; i < heard.size(); i += 2) {
            left = std::max(left, heard[i]);
            right = std::max(right, heard[i + 1]);
        }
        constexpr float kFull = 8000 / 32768.0f;
        EXPECT_NEAR(left / kFull, c.left, 0.1f) << c.what;
        EXPECT_NEAR(right / kFull, c.right, 0.1f) << c.what;
    }
    Audio::Close();
}

TEST_F(AudioTest, StoppingPausingAndPlayingAnewDontClick) {
    ASSERT_TRUE(Audio::OpenForListening());
    AudioSource* source = Add();
    source->loop = true;
    float before = 0, last = 0, bend = 0, peak = 0;
    const auto hear = [&](int frames) {
        peak = 0;
        for (int i = 0; i < frames * 2; ++i) {
            if (i % 2 == 0) world.Run(1.0 / 60);
            const std::vector<float> heard = Audio::Listen(1.0 / 120);
            for (size_t j = 0; j < heard.size(); j += 2) {
                bend = std::max(bend, std::abs(heard[j] - 2 * last + before));
                before = std::exchange(last, heard[j]);
                peak = std::max(peak, std::abs(last));
            }
        }
    };
    for (const auto& change : {&AudioSource::Play, &AudioSource::Pause, &AudioSource::Play, &AudioSource::Play}) {
        (source->*change)();
        hear(10);
    }
    EXPECT_GT(peak, 0.1f);
    source->Stop();
    hear(5);
    hear(5);
    EXPECT_EQ(peak, 0);
    EXPECT_LT(bend, 0.01f);
    Audio::Close();
}

TEST_F(AudioTest, ASoundThatBeginsInItsMiddleIsHeardFromTheNextLongFrameOn) {
    ASSERT_TRUE(Audio::OpenForListening());
    AudioSource* source = Add();
    source->Play();
    source->SetOffset(0.5f);
    world.Run(0.05, 0.05);
    Audio::Listen(0.05);
    world.Run(0.05, 0.05);
    EXPECT_GT(std::ranges::max(Audio::Listen(0.05)), 0.1f);
    Audio::Close();
}

// Uses the audio library's file output instead of a sound server. The library reads its settings only once, so such a
// test must run alone, as in CTest.
static bool PlaysInto(const std::string& file) {
    if (testing::UnitTest::GetInstance()->test_to_run_count() > 1) return false;
    const std::string settings = Files::DataPath("alsoft.conf");
    Files::Write(settings, Str("[general]\ndrivers = wave\n[wave]\nfile = ", file, "\n"));
    return setenv("ALSOFT_CONF", settings.c_str(), 1) == 0;
}

// The device is plugged in when its folder is created.
TEST_F(AudioTest, IsHeardFromADeviceThatComesLater) {
    const TemporaryData data;
    const std::string folder = data.Folder() + "/device";
    if (!PlaysInto(folder + "/heard.wav")) GTEST_SKIP();
    AudioSource* source = Add();
    source->loop = true;
    source->Play();
    LogCapture log;
    const auto await = [&](const auto& holds) {
        for (int i = 0; i < 1000 && !holds(); ++i) {
            world.Run(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    };
    Audio::Open();
    await([&] { return log.Has("no device"); });
    Files::MakeFolder(folder);
    std::string heard;
    const auto isHeard = [&] {  // it begins with silence, which is longer on a busy machine
        return Files::Read(folder + "/heard.wav", heard) && std::ranges::count(heard, 0) + 10'000 < std::ssize(heard);
    };
    await(isHeard);
    Audio::Close();
    EXPECT_TRUE(isHeard());
}

// The sound server hangs if nobody reads from the pipe.
TEST_F(AudioTest, ThePauseWaitsForNoServerThatHangs) {
    const TemporaryData data;
    const std::string pipe = data.Folder() + "/pipe";
    if (!PlaysInto(pipe)) GTEST_SKIP();
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    const int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    const int size = fcntl(reader, F_SETPIPE_SZ, 4096);
    Audio::Open();
    for (int i = 0, written = 0, full = 0; i < 1000 && full < 50; ++i, full += written >= size) {
        world.Run(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        ioctl(reader, FIONREAD, &written);
    }
    const auto pause = std::async(std::launch::async, [this] {
        Audio::SetPaused(true);
        Audio::SetPaused(false);
        world.Run(0.1);
    });
    EXPECT_EQ(pause.wait_for(std::chrono::seconds(5)), std::future_status::ready);
    std::signal(SIGPIPE, SIG_IGN);
    close(reader);
    pause.wait();
    Audio::Close();
}

class PlaysWhenEnabled : public Component {
public:
    void OnEnable() override { Get<AudioSource>()->Play(); }
};
DESCRIBE(PlaysWhenEnabled) {}

TEST_F(AudioTest, PlaysForNeighboursThatWakeWithIt) {
    SceneObject* object = World::Create("Bell");
    object->SetActive(false);
    object->AddComponent<PlaysWhenEnabled>();
    auto* source = object->AddComponent<AudioSource>();
    source->SetClip(&Tone());
    object->SetActive(true);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(AudioTest, ReadsWhatTheBuildMakes) {
    for (const char* name : {"click", "interface"}) {
        const Sound* sound = Sound::Get(name);
        ASSERT_TRUE(sound) << name;
        const std::vector<int16_t> samples = sound->Samples();
        EXPECT_NEAR(sound->Length(), static_cast<double>(samples.size()) / sound->Channels() / sound->Rate(), 1e-3)
            << name;
        EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 1000) << name;
    }
    EXPECT_EQ(Sound::Get("interface")->Channels(), 2);
}

TEST_F(AudioTest, MissingSoundsAreToldOnce) {
    LogCapture log;
    EXPECT_EQ(Sound::Get("no such sound"), nullptr);
    EXPECT_EQ(Sound::Get("no such sound"), nullptr);
    EXPECT_EQ(Sound::Get(""), nullptr);
    EXPECT_EQ(log.Lines(LogLevel::Warning).size(), 1u);
}

}  // namespace engine
