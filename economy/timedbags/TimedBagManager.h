#pragma once
// The four slots for bags won in matches. One bag at a time is being unlocked; the server decides, and this counts the
// seconds along with it. Cash or a video opens a bag early.
#include <array>
#include <memory>
#include <vector>

#include "core/Manager.h"
#include "economy/timedbags/TimedBag.h"
#include "protocol/forward.h"

class UITimedBagItem;

class TimedBagManager : public Manager<TimedBagManager> {
public:
    using Bag = std::shared_ptr<TimedBag>;

    static constexpr int kSlots = 4;
    static inline engine::PerRun<bool> AreTimedBagsEnabled{true};  // off: queries answer as if there were no slots

    std::array<Bag, kSlots> BagsSlots;  // nullptr in an empty slot

    // The last match
    Bag lastBagWon;
    bool HaveWonTimedBag = false;
    bool WhouldWonTimedBag = false;  // a bag would have been won, but all slots were full

    Bag currentOpeningBag;  // being unlocked
    Bag currentBagReady;
    Bag currentSelectedBag;  // the one that the player wants to open
    engine::Ref<UITimedBagItem> currentOpeningBagItem;

    // ==== Slots
    void Initialize();  // all empty
    void Initialize(const std::vector<vazizo::user_timed_bag>& userTimedBagList);
    bool AddBagInSlot(int id);  // false when all are full, or there is no such kind of bag
    bool AddBagInSlot(const Bag& tBag);
    void RemoveBagInSlot(Bag bag);
    void CompactBagSlots();
    static void RefreshTimedBagUi();

    int FullSlotsNumber() const;
    bool checkFreeSlots() const;
    bool IsThereBagOpening();  // these also set currentOpeningBag or currentBagReady to the first one
    bool IsThereBagReady();
    Bag getCurrentOpeningBag();
    Bag getCurrentReadyBag();

    // ==== Unlocking
    void SendStartTimedBag(const Bag& bag);
    void receivedStartTimedBagResponse(const vazizo::start_timed_bag_for_slot_response& response);
    static const vazizo::user_timed_bag* FindTimedBagInResponse(
        const vazizo::start_timed_bag_for_slot_response& response, int slotOneBased);
    void EnsureOpeningTimerForBag(const Bag& bag);

    bool TimerStarted() const { return deadline_ >= 0; }
    float CurrentBagTimer() const;  // seconds left; -1 when no bag is being unlocked
    float CurrentOpeningBagTimer() const { return *AreTimedBagsEnabled ? CurrentBagTimer() : -1; }
    double TimeToOpeningBags() const;  // when it will be ready, in real seconds since the start; or -1
    int CurrentOpeningPrice() const;   // the cash that opens it now
    void timerEnded();
    void stopTimer() { timerEnded(); }  // the player has paid, or watched a video

    // ==== Opening
    void openBag();  // the selected one, on the bag page
    static void OnVideoAdsReward();

    // ==== For developers
    void AskForTimedBagCheat();  // each call shortens the wait: to ten minutes, one minute, ten seconds
    void removeTenMinnutesCheat();
    void getTimedBag();

    void OnFrame() override;

private:
    Bag FirstBag(TimedBagState state) const;
    void StartTimer(double seconds);
    void ChangeOpeningBag(const Bag& bag, TimedBagState state) const;
    void Cheat(float secondsLeft);

    double deadline_ = -1;  // on the device's clock, which runs on through pause and sleep
};
