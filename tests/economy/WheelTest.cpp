#include <algorithm>
#include <cmath>
#include <set>

#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/wheel/UISlotColumn.h"
#include "economy/wheel/UISpinAndWinWheel.h"
#include "economy/wheel/UIWheelPanel.h"
#include "economy/wheel/WheelLayout.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "localbackend/OfflineBackendService.h"
#include "localbackend/OfflineBackendState.h"
#include "tests/support/GameTest.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/RtlTextEx.h"

namespace {

class Wheel : public GameTest {
protected:
    static UIWheelPanel& Open() {
        Root().ShowWheelPanel();
        return *Screen("WheelPanel").Get<UIWheelPanel>();
    }
};

TEST_F(Wheel, LayoutsAreFullAndHoldOneTopPrize) {
    for (int round = 0; round < 200; ++round) {
        const WheelLayout::Prizes slots = WheelLayout::OfFace(round % 2);
        std::set<std::pair<std::string, int>> different;
        for (const WheelLayout::Prize& prize : slots)
            if (!prize.type.empty()) different.emplace(prize.type, prize.amount);
        ASSERT_EQ(different.size(), 10u) << "round " << round;
        ASSERT_GE(std::ranges::count(slots, true, &WheelLayout::Prize::importantPrize), 1);
    }
}

// Includes prizes that are on no slot, a wheel that earlier spins have changed, and uneven frame rates.
TEST_F(Wheel, ThePointerStandsOnWhatIsPaid) {
    UIWheelPanel& panel = Open();
    engine::Random& chance = engine::Random::Shared();
    for (int spin = 0; spin < 200; ++spin) {
        if (spin % 10 == 0) panel.OnShow();
        const auto& prizes = ConfigurationManager::Instance()->GetSpinPrizes();
        const WheelLayout::Prize paid = prizes[chance.Range(0, static_cast<int>(prizes.size()))];
        panel.StartWheel();
        panel.OnSpinResult(paid.type, paid.amount, false, false, {});
        int frames = 0;
        float stop = 0;  // before the wheel turns back to the middle of the slot
        for (; panel.wheel->IsRotating() && frames < 300; ++frames) {
            world.Run(0.01, chance.Range(0.04f, 0.08f));
            if (panel.wheel->RotVel() > 0) stop = panel.wheel->WheelRotation();
        }
        ASSERT_LT(std::abs(std::remainder(stop - panel.wheel->WheelRotation(), 360)), 10) << "stops at another prize";
        ASSERT_LT(frames, 150) << "spin " << spin << " takes too long";
        ASSERT_EQ(panel.PrizeUnderPointer().type, paid.type);
        ASSERT_EQ(panel.PrizeUnderPointer().amount, paid.amount);
        panel.StopAllRoutines();
    }
}

// The sound is as fast as the wheel, so its ticks match the pegs if one loop of it covers a whole number of pegs.
TEST_F(Wheel, TicksAtItsPegs) {
    const UIWheelPanel& panel = Open();
    const float pegs = panel.wheelAudio->Clip()->Length() * panel.wheel->RotMaxVel() / 36;
    EXPECT_NEAR(pegs, std::round(pegs), 0.01);
}

// With the button and the backend, for free and for paid spins.
TEST_F(Wheel, WhatIsSavedIsWhatThePointerShows) {
    const OfflineBackendService& backend = *OfflineBackendService::Instance();
    auto saved = [&] {
        return std::map<std::string, int>{{"coins", backend.SavedCoins()},
                                          {"cash", backend.SavedCash()},
                                          {"bag_common", backend.GetProductQuantity(3000)},
                                          {"bag_premium", backend.GetProductQuantity(3001)},
                                          {"bag_vip", backend.GetProductQuantity(3002)}};
    };
    UIWheelPanel& panel = Open();
    for (int spin = 0; spin < 200; ++spin) {
        const bool isFree = spin % 2;
        backend.State()->nextFreeBonusSpinAtUnixMs = 0;
        *GameManager::FreeSpinAvailable = isFree;
        Player().dailySpinOwned = isFree ? 0 : 1;
        panel.OnShow();
        auto expected = saved();
        panel.Signal_OnSpinRelease();
        ASSERT_TRUE(panel.wheel->IsRotating()) << "spin " << spin;
        while (panel.wheel->IsRotating()) world.Run(0.08, 0.08);

        const WheelLayout::Prize& prize = panel.PrizeUnderPointer();
        if (prize.type.starts_with("timed_bag")) continue;  // it is opened at once, and its cards may be money
        expected[prize.type] += prize.amount;
        ASSERT_EQ(saved(), expected) << "spin " << spin << " stands on " << prize.type;
        ASSERT_EQ(Player().dailySpinOwned, 0);
    }
}

TEST_F(Wheel, AnAnswerThatComesTooLateStopsNoLaterSpin) {
    UIWheelPanel& panel = Open();
    panel.StartWheel();
    world.Run(11);
    ASSERT_FALSE(panel.wheel->IsRotating());
    panel.OnSpinResult("coins", 7, true, false, {});
    panel.StartWheel();
    world.Run(9);
    EXPECT_TRUE(panel.wheel->IsRotating());
}

TEST_F(Wheel, TheGoldenFaceIsGreyWithoutSpinsAndTurnsToAFreeOne) {
    *GameManager::FreeSpinAvailable = false;
    UIWheelPanel& panel = Open();
    EXPECT_FALSE(panel.btSpin->interactable);
    panel.Signal_OnSpinRelease();
    EXPECT_FALSE(panel.wheel->IsRotating());
    panel.OnFreeSpinAvailable();
    EXPECT_TRUE(RunUntil([&] { return panel.IsFreeFace(); }));
}

TEST_F(Wheel, ARefusedSpinGivesTheButtonsBack) {
    UIWheelPanel& panel = Open();
    panel.StartWheel();
    world.Run(1);
    panel.OnSpinResultFail();
    EXPECT_FALSE(panel.wheel->IsRotating());
    EXPECT_TRUE(panel.btBack->Owner().IsActive());
}

TEST_F(Wheel, AfterAGoldenSpinItStillTellsOfTheFreeOne) {
    Player().dailySpinOwned = 2;
    UIWheelPanel& panel = Open();
    world.Run(1);
    panel.FreezeButtons();
    panel.UnfreezeButtons();
    world.Run(1);
    EXPECT_EQ(panel.nextFreeSpin->Get<RtlTextEx>()->GetText(), Translate("spin_minigames_free_spin_available"));
}

TEST_F(Wheel, WithoutSoundsTheMusicGoesOnAsItIs) {
    GameAudioManager& audio = *GameAudioManager::Instance();
    audio.DisableSounds();
    Open().StartWheel();
    EXPECT_EQ(audio.MusicGoal(), GameAudioManager::STANDARD_MUSIC_VOLUME);
}

TEST(SlotMachine, AReelStopsWithItsItemInTheMiddle) {
    engine::TestWorld world;
    ASSERT_TRUE(engine::World::LoadSceneNow("gallery/Reels"));
    world.Run(0.1);
    UISlotColumn& reel = *engine::World::FindFirst<UISlotColumn>();
    using Item = UISlotColumn::ItemType;
    reel.Initialize({Item(1), Item(2), Item(3), Item(4)});
    reel.SetScrollAcc(900);
    reel.SetScrollMaxVel(900);
    reel.SetScrollDeceleration(600, 100);
    for (auto [wanted, cell] : {std::pair{3, "item_2"}, {2, "item_1"}, {9, "item_4_aux"}}) {
        reel.StartSlot();
        world.Run(1);
        reel.StopOnItemType(Item(wanted));
        world.Run(8);
        EXPECT_FALSE(reel.IsScrolling());
        EXPECT_NEAR(reel.Owner().FindChild(cell)->Position().y, reel.Owner().Parent()->Position().y, 0.01);
    }
}

}  // namespace
