// The crowd cheers for its side, not too often, and sits down again; its pictures follow each other as they should.
#include <gtest/gtest.h>

#include <functional>

#include "core/TimeManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "match/SceneNames.h"
#include "stage/crowd/CrowdManager.h"
#include "stage/crowd/CrowdUVTileAnimationController.h"
#include "stage/crowd/UVTileSequencer.h"
#include "stage/crowd/UVTileSequencerControllable.h"
#include "stage/crowd/UVTileSequencerControllableTest.h"
#include "stage/crowd/WorldAmbientSound.h"
#include "ui/motion/TransformShaker.h"

namespace {

using engine::SceneObject;
using engine::World;
using Group = CrowdUVTileAnimationController;
using enum UVTileSequencerControllable::FillBehaviour;
using enum CrowdManager::PublicFavour;

class CrowdTest : public testing::Test {
protected:
    static Group& AddGroup() { return *World::Clone("stage/CrowdGroup")->Get<Group>(); }
    static SceneObject& AddTile() {
        SceneObject& tile = *World::Create("Tile");
        tile.AddComponent<engine::MeshRenderer>()->SetSharedMaterial(
            std::make_shared<engine::Material>("stadium/Crowd"));
        return tile;
    }
    static int FrameOf(const SceneObject& tile) {
        return engine::RoundToInt(tile.Get<engine::MeshRenderer>()->SharedMaterial()->GetFloat("_Frame"));
    }
    // One digit for each frame of the game.
    std::string Watch(const SceneObject& tile, size_t frames) {
        std::string seen;
        while (seen.size() < frames) world.Run(1 / 60.0), seen += std::to_string(FrameOf(tile));
        return seen;
    }

    engine::TestWorld world;
    CrowdManager& crowd = *World::Create("Crowd")->AddComponent<CrowdManager>();
};

TEST_F(CrowdTest, CheersForItsSideAndNotTooOften) {
    const struct {
        CrowdManager::PublicFavour favour;
        double rested;
        std::function<void()> event;
        bool cheers;
    } cases[] = {
        {Player, 1, [&] { crowd.OnPlayerScored(); }, true},
        {Opponent, 6, [&] { crowd.OnPlayerScored(); }, false},
        {Opponent, 3, [&] { crowd.OnOpponentScored(); }, false},
        {Opponent, 6, [&] { crowd.OnOpponentScored(); }, true},
        {Player, 3, [&] { crowd.OnPlayerHitTarget(true); }, false},
        {Player, 6, [&] { crowd.OnPlayerHitTarget(true); }, true},
        {Player, 6, [&] { crowd.OnPlayerHitTarget(false); }, false},
        {Player, 13, [&] { crowd.OnPlayerHitTarget(false); }, true},
        {Player, 13, [&] { crowd.OnOpponentHitTarget(true); }, false},
        {Opponent, 6, [&] { crowd.OnOpponentHitTarget(true); }, true},
        {Player, 1, [&] { crowd.OnGameEnded(true); }, true},
        {Opponent, 1, [&] { crowd.OnGameEnded(false); }, true},
        {Player, 13, [&] { crowd.OnGameEnded(false), crowd.OnPlayerHitTarget(true); }, false},
        {Player, 13, [&] { crowd.crowdEnabled = false, crowd.OnGameStarted(); }, false},
    };
    Group& group = AddGroup();
    for (const auto& c : cases) {
        group.SitDown();
        crowd.publicFavour = c.favour;
        crowd.ResetValues();
        world.Run(c.rested);
        c.event();
        EXPECT_EQ(group.IsExulting(), c.cheers) << "case " << &c - cases;
    }
}

TEST_F(CrowdTest, GroupsRiseAndSitDownInTurn) {
    crowd.endOfExultationIntervalRandomized = false;
    crowd.endOfExultationIntervalRange = 1;
    Group &first = AddGroup(), &gone = AddGroup(), &last = AddGroup();
    gone.Owner().DestroyNow();
    EXPECT_FALSE(crowd.Subscribe(first));
    crowd.Exult();
    world.Run(2);
    EXPECT_GE(FrameOf(first.Owner()), 5);
    EXPECT_FLOAT_EQ(first.Owner().Position().y, first.exultYOffset);

    crowd.Exult();  // they go on cheering, and all times restart
    world.Run(0.05);
    EXPECT_GE(FrameOf(first.Owner()), 5);
    world.Run(2.85);
    EXPECT_TRUE(first.IsExulting());
    world.Run(0.9);
    EXPECT_LE(FrameOf(first.Owner()), 2);
    EXPECT_EQ(first.Owner().Position().y, 0);
    EXPECT_TRUE(last.IsExulting());
    world.Run(0.4);
    EXPECT_FALSE(last.IsExulting());

    // Without automatic control they sit down at once, or after a cheer when its pictures are over.
    crowd.Exult();
    crowd.autoControlEndOfExultation = false;
    world.Run(0.1);
    EXPECT_FALSE(last.IsExulting());
    crowd.Exult();
    world.Run(0.6);
    EXPECT_GE(FrameOf(last.Owner()), 5);
    world.Run(1);
    EXPECT_LE(FrameOf(last.Owner()), 2);
}

TEST_F(CrowdTest, AGroupShakesOnlyWhileItSits) {
    SceneObject& object = *World::Create("Group");
    auto* shaker = object.AddComponent<TransformShaker>();
    object.AddComponent<Group>();
    crowd.Exult();
    world.Run(1);
    EXPECT_FALSE(shaker->shakeEnabled);
    world.Run(3);
    EXPECT_TRUE(shaker->shakeEnabled);
}

TEST_F(CrowdTest, PicturesFollowEachOtherAndNeverLeaveTheirRange) {
    const struct {
        const char* animation;
        UVTileSequencerControllable::FillBehaviour fill;
        bool reversed;
        std::string frames;
    } cases[] = {
        {"once", HoldEnd, false, "3455"},
        {"once", HoldEnd, true, "5433"},
        {"back", HoldEnd, false, "012100"},
        {"back", HoldEnd, true, "210122"},
        {"twice", HoldEnd, false, "67677"},
        {"twice", HoldEnd, true, "76766"},
        {"once", Loop, false, "3453453"},
        {"back", Loop, false, "012101210"},
        {"twice", GoToNext, false, "676701210345"},
        {"back", GoToPrevious, false, "012106767345"},
        {"once", GoToNextAndLoop, false, "345676767"},
        {"once", GoToPreviousAndLoop, true, "543012101210"},
        {"once", ForthAndBack, false, "3456767543012101"},
        {"unknown", Loop, false, "000"},
    };
    for (const auto& c : cases) {
        SceneObject& tile = AddTile();
        auto* sequencer = tile.AddComponent<UVTileSequencerControllable>();
        sequencer->AllUVAnimations = {{"back", 0, 2, 0, true}, {"once", 3, 5, 0}, {"twice", 6, 7, 0, false, 2}};
        int completed = 0;
        sequencer->OnAnimationCompleted.Add([&](const auto&) { ++completed; });
        sequencer->Play(c.animation, c.fill, c.reversed);
        EXPECT_EQ(Watch(tile, c.frames.size()), c.frames) << c.animation << " " << engine::NameOf(c.fill);
        if (c.fill == HoldEnd) {
            EXPECT_EQ(completed, 1);
        }
        tile.DestroyNow();
    }

    SceneObject& tile = AddTile();
    auto* simple = tile.AddComponent<UVTileSequencer>();
    simple->frameCount = 3;
    simple->time = 0;
    EXPECT_EQ(Watch(tile, 9), "001210121");
}

TEST_F(CrowdTest, TheTestSwitchesPlayPauseAndResume) {
    SceneObject& tile = AddTile();
    tile.AddComponent<UVTileSequencerControllable>()->AllUVAnimations = {{"count", 1, 9, 0}};
    auto* switches = tile.AddComponent<UVTileSequencerControllableTest>();
    switches->animationName = "count";
    switches->play = true;
    Watch(tile, 3);
    switches->pause = true;
    const char held = Watch(tile, 1).back();
    EXPECT_EQ(Watch(tile, 3), std::string(3, held));
    switches->animationName.clear();
    switches->play = true;
    EXPECT_GT(Watch(tile, 2).back(), held);
}

TEST_F(CrowdTest, ASoundOfThePlaceIsHeardOnlyNearIt) {
    SceneObject& camera = *World::Create("Camera");
    camera.SetTag(tags::kMainCamera);
    auto* source = World::Create("Drums")->AddComponent<WorldAmbientSound>()->Get<engine::AudioSource>();
    source->SetClip(engine::Sound::Get("crowd_ambience"));
    source->maxDistance = 10;
    for (float distance : {5.0f, 15.0f, 9.0f}) {
        camera.SetPosition({distance, 0, 0});
        world.Run(0.3);
        EXPECT_EQ(source->IsPlaying(), distance < 10) << distance;
    }
    EXPECT_FALSE(source->mute);
    TimeManager::Instance()->MasterSource()->Pause();
    world.Run(0.1);
    EXPECT_TRUE(source->mute);
}

}  // namespace
