#include <gtest/gtest.h>

#include "core/sounds/RandomSound.h"
#include "core/sounds/SoundsManager.h"
#include "core/TimeManager.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"

namespace {

using engine::AudioSource;
using engine::Sound;
using engine::World;

class SoundsTest : public testing::Test {
protected:
    AudioSource& Play(const Sound& sound) {
        auto* source = World::Create(sound.Name())->AddComponent<AudioSource>();
        source->SetClip(&sound);
        source->loop = true;
        source->Play();
        return *source;
    }
    engine::TemporaryData data;
    engine::TestWorld world;
    Sound music{"music", std::vector<int16_t>(44100)}, kick{"kick", std::vector<int16_t>(44100)};
};

TEST_F(SoundsTest, EffectsPauseWithTheGameAndMusicIfWanted) {
    AudioSource &song = Play(music), &loud = Play(kick), &idle = Play(kick);
    SoundsManager* manager = SoundsManager::Instance();
    manager->musicClip = &music;
    world.Run(0.1);
    idle.Stop();
    TimeSource* master = TimeManager::Instance()->MasterSource();
    master->Pause();
    AudioSource &late = Play(kick), &stubborn = Play(kick), &stopped = Play(kick);
    manager->PlaySource(late);
    manager->PlaySource(loud);
    manager->PlaySource(stubborn, true);
    manager->PlaySource(stopped);
    manager->StopSource(stopped);
    EXPECT_TRUE(song.IsPlaying());
    EXPECT_FALSE(loud.IsPlaying());
    EXPECT_FALSE(late.IsPlaying());
    EXPECT_TRUE(stubborn.IsPlaying());
    master->Resume();
    EXPECT_TRUE(loud.IsPlaying());
    EXPECT_GT(loud.Offset(), 0);  // goes on where it was
    EXPECT_TRUE(late.IsPlaying());
    EXPECT_FALSE(idle.IsPlaying());
    EXPECT_FALSE(stopped.IsPlaying());

    manager->pauseMusic = true;
    master->Pause();
    EXPECT_FALSE(song.IsPlaying());
    master->Resume();
    EXPECT_TRUE(song.IsPlaying());
    manager->StopMusicSource();
    EXPECT_FALSE(song.IsPlaying());
}

TEST_F(SoundsTest, SwitchesMuteTheirKindAndAreKept) {
    AudioSource &song = Play(music), &effect = Play(kick);
    effect.Owner().SetActive(false);
    SoundsManager* manager = SoundsManager::Instance();
    manager->musicClip = &music;
    EXPECT_TRUE(manager->MusicActive() && manager->SoundsActive());
    manager->SetSoundsActive(true);
    EXPECT_FALSE(engine::Settings::Shared().Has("sm_sf"));
    manager->SetSoundsActive(false);
    EXPECT_TRUE(effect.mute);
    EXPECT_FALSE(song.mute);
    manager->SetMusicActive(false);
    EXPECT_TRUE(song.mute);
    World::Clear();
    EXPECT_FALSE(SoundsManager::Instance()->SoundsActive());

    auto* random = World::Create("Random")->AddComponent<RandomSound>();
    EXPECT_EQ(random->Get<AudioSource>(), nullptr);  // has nothing to play
    auto* object = World::Create("Crowd");
    object->SetActive(false);
    object->AddComponent<RandomSound>()->soundClips = {&kick};
    object->SetActive(true);
    EXPECT_TRUE(object->Get<AudioSource>()->IsPlaying());
    EXPECT_TRUE(object->Get<AudioSource>()->mute);
    EXPECT_EQ(object->Get<AudioSource>()->Volume(), 1);
}

}  // namespace
