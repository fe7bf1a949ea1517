#include <gtest/gtest.h>

#include <algorithm>

#include "app/sound/GameAudioManager.h"
#include "app/sound/GameplaySounds.h"
#include "app/sound/SceneAudioClips.h"
#include "core/TimeManager.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"

namespace {

class AudioManagerTest : public testing::Test {
protected:
    void SetUp() override { world.Run(0.1); }
    static bool IsHeard(const engine::AudioSource* source) { return source && source->IsPlaying() && !source->mute; }
    static auto CountHeard(std::string_view name) {
        return std::ranges::count_if(engine::World::FindAll<engine::AudioSource>(), [&](engine::AudioSource* source) {
            return IsHeard(source) && source->Clip()->Name() == name;
        });
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    GameAudioManager* audio = GameAudioManager::Instance();
};

TEST_F(AudioManagerTest, APausedGameIsQuietButForWhatIsMeantForThePause) {
    world.Run(0.1);
    engine::AudioSource* crowd = audio->PlaySound("crowd_ambience", 1, true);
    audio->PlayMusic("interface", 0.4f);
    EXPECT_TRUE(IsHeard(crowd));
    TimeManager::Instance()->MasterSource()->Pause();
    EXPECT_FALSE(IsHeard(crowd));
    EXPECT_TRUE(IsHeard(audio->PlaySound("click", true)));
    EXPECT_FALSE(IsHeard(audio->PlaySound("click", false)));
    EXPECT_FALSE(IsHeard(crowd));
    TimeManager::Instance()->MasterSource()->Resume();
    EXPECT_TRUE(IsHeard(crowd));
}

TEST_F(AudioManagerTest, SwitchesAreKeptAndWhatIsPlayedMeanwhileIsLost) {
    audio->PlayAmbientSound("crowd_ambience", 1);
    audio->DisableSounds();
    EXPECT_FALSE(audio->PlaySound("click", false));
    audio->PlaySoundDelayed("click", 1, true, 0.1f);
    EXPECT_EQ(engine::Settings::Shared().GetInt("SoundsEnabled", 1), 0);
    audio->PlayAmbientSound("rain", 1);
    EXPECT_FALSE(CountHeard("rain"));
    audio->EnableSounds();
    EXPECT_TRUE(CountHeard("rain"));
    const engine::AudioSource* free = audio->PlaySound("click", false);
    EXPECT_TRUE(IsHeard(free));
    world.Run(0.2);
    EXPECT_FALSE(free->IsPlaying());

    audio->DisableMusics();
    EXPECT_TRUE(audio->PlayOffgameMusic());
    EXPECT_FALSE(audio->PlayOffgameMusic());
    world.Run(3);
    audio->EnableMusics();
    EXPECT_FLOAT_EQ(audio->GetMusicVolume(), GameAudioManager::STANDARD_MUSIC_VOLUME);
    audio->DisableMusics();
    audio->PlayOffgameMusic();
    audio->PlayIngameMusic();
    audio->EnableMusics();
    EXPECT_EQ(audio->GetLastMusic(), "") << "a match has no music";
    audio->PlayOffgameMusic();
    world.Run(3);
    audio->PlayIngameMusic();
    world.Run(1.4);
    EXPECT_EQ(audio->GetLastMusic(), "interface");
    world.Run(1.5);
    EXPECT_EQ(audio->GetLastMusic(), "");
    EXPECT_TRUE(audio->PlayOffgameMusic());
}

TEST_F(AudioManagerTest, WhatAllRowsOfAListAskForAtOnceIsAsLoudAsOneOfThem) {
    for (int expected : {1, 2}) {
        for (int row = 0; row < 4; ++row) audio->PlaySound("lucky_ball_ready", true);
        for (int box = 0; box < 3; ++box) audio->PlaySound("wall_impact", 0.5f);
        EXPECT_EQ(CountHeard("lucky_ball_ready"), expected);
        EXPECT_EQ(CountHeard("wall_impact"), expected);
        world.Run(0.1);
    }
    audio->PlaySound("menu_panel", 0.5f);
    EXPECT_EQ(audio->PlaySound("menu_panel", true)->Volume(), 1) << "a soft one doesn't stand for it";
}

TEST_F(AudioManagerTest, TheMenusTakeTheirMusicBackFromAMatchThatIsOverAtOnce) {
    audio->PlayOffgameMusic();
    audio->PlayIngameMusic();
    world.Run(0.5);
    audio->PlayOffgameMusic();
    world.Run(3);
    EXPECT_EQ(audio->GetLastMusic(), "interface");
    EXPECT_FLOAT_EQ(audio->GetMusicVolume(), GameAudioManager::STANDARD_MUSIC_VOLUME);
}

TEST_F(AudioManagerTest, MusicWaitsGlidesAndEndsEvenWhereItIsStillSilent) {
    audio->PlayMusicDelayed("interface", 1, 0.8f);
    world.Run(0.8);
    EXPECT_EQ(audio->GetLastMusic(), "");
    world.Run(0.4);
    EXPECT_EQ(audio->GetLastMusic(), "interface");
    audio->FadeMusicVolume(0.25f);
    world.Run(0.1);
    EXPECT_GT(audio->GetMusicVolume(), 0.5f);
    world.Run(3);
    EXPECT_FLOAT_EQ(audio->GetMusicVolume(), 0.25f);

    audio->StopMusic();
    audio->FadeInMusic("interface", 2, 1, 0, 1);
    world.Run(0.9);
    EXPECT_EQ(audio->GetMusicVolume(), 0);
    audio->FadeOutMusic(0.5f);
    world.Run(0.6);
    EXPECT_EQ(audio->GetLastMusic(), "");
}

TEST_F(AudioManagerTest, ScenesBringSoundsAndSomeDieAway) {
    const engine::Sound own("click", std::vector<int16_t>(44100 * 10)), next("cheer", {0});
    const engine::Sound* common = audio->GetSoundClip("click");
    engine::SceneObject* scene = engine::World::Create("Scene");
    scene->SetActive(false);
    scene->AddComponent<SceneAudioClips>()->SceneClips = {&own, nullptr};
    scene->SetActive(true);
    EXPECT_EQ(scene->Get<SceneAudioClips>(), nullptr);  // removed after it has passed on its clips
    EXPECT_EQ(audio->GetSoundClip("sounds/menu/click"), &own);
    engine::AudioSource* dying = audio->PlaySoundWithFade("click");
    EXPECT_EQ(audio->PlaySoundWithFade("click"), dying);
    world.Run(3);
    EXPECT_TRUE(dying->IsPlaying());
    world.Run(0.5);
    EXPECT_FALSE(dying->IsPlaying());
    audio->ReplaceSceneClips({&next});
    EXPECT_EQ(audio->GetSoundClip("click"), common);
    EXPECT_TRUE(audio->ExistClip("cheer"));
    audio->StopAllSources();
    dying->SetClip(nullptr);
}

TEST_F(AudioManagerTest, TheStandsSingNowAndThen) {
    auto* sounds = engine::World::Create("Match")->AddComponent<GameplaySounds>();
    auto* songs = sounds->Get<engine::AudioSource>();
    sounds->randomCrowdSounds = {engine::Sound::Get("crowd_song0"), engine::Sound::Get("crowd_song1")};
    sounds->StartRandomSounds();
    world.Run(3.5);
    EXPECT_FALSE(songs->IsPlaying());
    world.Run(10);  // it starts after 4 to 9 s
    EXPECT_GT(songs->Volume(), 0.6f);
    const engine::Sound* first = songs->Clip();
    world.Run(14);
    EXPECT_FALSE(songs->IsPlaying());
    world.Run(10);
    EXPECT_TRUE(songs->IsPlaying());
    EXPECT_NE(songs->Clip(), first);
    sounds->StopRandomSounds();
    world.Run(1.1);
    EXPECT_FALSE(songs->IsPlaying());
}

TEST_F(AudioManagerTest, TheCrowdCheersNowAndThen) {
    world.Run(5);
    auto playing = [&] {
        int count = 0;
        for (auto* source : engine::World::FindAll<engine::AudioSource>()) count += source->IsPlaying();
        return count;
    };
    audio->PlayExultSound(false);
    audio->PlayExultSound(false);
    EXPECT_EQ(playing(), 1);
    audio->PlayExultSound(true);
    EXPECT_EQ(playing(), 2);
}

}  // namespace
