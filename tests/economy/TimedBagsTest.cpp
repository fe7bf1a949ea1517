#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/scene/Time.h"
#include "protocol/start_timed_bag_for_slot_response.h"
#include "tests/economy/ConfiguredTest.h"

namespace {

class TimedBags : public ConfiguredTest {
protected:
    using Status = vazizo::user_timed_bag::status_enum;
    static constexpr int kHourBag = 3199;

    void SetUp() override {
        ConfiguredTest::SetUp();
        configuration->timedBagsDictionary.Set(
            kHourBag, std::make_shared<TimedBagData>(
                          TimedBagData{.id = kHourBag, .TimeMax = 3600, .OpenPricePerTime = 1, .TimePerPrice = 360}));
        bags = Add<TimedBagManager>();
    }

    static vazizo::user_timed_bag Slot(int slot, Status status, uint32_t secondsLeft = 0) {
        return {.slot = slot, .status = status, .id = kHourBag, .seconds_remaining = secondsLeft};
    }

    TimedBagManager* bags = nullptr;
};

}  // namespace

TEST_F(TimedBags, ASessionFillsTheSlotsAnew) {
    bags->Initialize({Slot(1, Status::waiting, 500)});
    bags->Initialize({Slot(1, Status::empty),
                      Slot(2, Status::waiting, 0),
                      {.slot = 3, .status = Status::ready, .id = 1},
                      Slot(4, Status::collected),
                      Slot(9, Status::ready)});
    EXPECT_EQ(bags->FullSlotsNumber(), 2);
    EXPECT_EQ(bags->getCurrentReadyBag(), bags->BagsSlots[1]);
    EXPECT_FALSE(bags->getCurrentOpeningBag());
    EXPECT_EQ(bags->CurrentOpeningBagTimer(), -1);
}

TEST_F(TimedBags, TimeRunsAndThePriceFallsWhileTheGameIsPaused) {
    bags->Initialize({Slot(1, Status::waiting, 3600)});
    EXPECT_EQ(bags->CurrentOpeningPrice(), bags->BagsSlots[0]->data->MaxPriceToOpen());
    engine::Time::SetScale(0);
    world.Run(2600, 100);
    EXPECT_EQ(bags->CurrentOpeningPrice(), 3);
    EXPECT_FALSE(bags->IsThereBagReady());
    world.Run(999.5, 999.5);
    EXPECT_TRUE(bags->IsThereBagReady());
    EXPECT_EQ(bags->TimeToOpeningBags(), -1);
}

TEST_F(TimedBags, UnlockingStartsOnlyWhenTheServerAgrees) {
    using Result = vazizo::start_timed_bag_for_slot_response::result_enum;
    bags->Initialize({Slot(1, Status::collected), Slot(2, Status::collected)});
    auto second = bags->BagsSlots[1];

    bags->currentOpeningBag = second;
    bags->receivedStartTimedBagResponse({.result = Result::timed_bag_being_opened});
    EXPECT_FALSE(bags->getCurrentOpeningBag());

    bags->currentOpeningBag = second;
    bags->receivedStartTimedBagResponse(
        {.result = Result::success, .user_timed_bags = {Slot(1, Status::collected), Slot(2, Status::waiting, 900)}});
    EXPECT_EQ(second->state, TimedBagState::waiting);
    EXPECT_NEAR(bags->CurrentOpeningBagTimer(), 900, 0.01);
}

TEST_F(TimedBags, SlotsMoveUpAndHoldFourBags) {
    bags->Initialize({Slot(1, Status::ready), Slot(2, Status::collected), Slot(3, Status::waiting, 70)});
    EXPECT_FALSE(bags->AddBagInSlot(1));
    EXPECT_TRUE(bags->AddBagInSlot(kHourBag));
    EXPECT_FALSE(bags->AddBagInSlot(kHourBag));

    bags->RemoveBagInSlot(bags->BagsSlots[0]);
    EXPECT_EQ(bags->getCurrentOpeningBag()->slotId, 1);
    EXPECT_EQ(bags->lastBagWon, bags->BagsSlots[2]);
    EXPECT_TRUE(bags->TimerStarted());
    bags->RemoveBagInSlot(bags->getCurrentOpeningBag());
    EXPECT_FALSE(bags->TimerStarted());
}
