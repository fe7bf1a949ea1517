#pragma once
// The four slots for bags that are won in matches. A bag is first "collected", then "waiting" once it is started, then
// "ready" to be opened.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Random.h"
#include "localbackend/OfflineBackendState.h"
#include "protocol/forward.h"

struct OfflineTimedBagRewardHelper {
    using Slots = std::vector<OfflineTimedBagSlot>;

    static constexpr int TutorialBagId = 3100;
    static constexpr int TutorialBotMatchesBeforeBagGrant = 2;
    static constexpr int TimedBagSlotCount = 4;
    static constexpr int TutorialBagUnlockSeconds = 3;
    static constexpr int TimedBagsTutorialStateIndex = 5;

    struct BotMatchEndOutcome {
        bool grantedBag = false;
        int grantedBagId = 0;
        std::string grantedCategory;
        int configTierId = 0;
        bool wouldHaveWonTimedBag = false;  // no slot was free

        bool GrantedTutorialBag() const { return grantedBag && grantedBagId == TutorialBagId; }
    };

    // ==== Winning: the tutorial's bag after the second match, from then on one for every few wins

    static BotMatchEndOutcome OnBotMatchEnd(OfflineBackendState& state, bool quitRequested, bool playerWon,
                                            int matchTierId, bool isCareerMatch,
                                            engine::Random& rng = engine::Random::Shared());
    static int GetTimedBagTierBucket(int matchTierId);  // the tier's league
    static std::string_view RollTimedBagCategory(int tierBucket, engine::Random& rng);
    static bool TryResolveTimedBagId(int tierBucket, std::string_view category, int& bagId);
    static std::string_view NormalizeTimedBagCategory(std::string_view category);
    static void EnsureTutorialIndexForOccupiedBag(OfflineBackendState& state);

    // ==== Unlocking

    static bool RefreshTimedBagStates(OfflineBackendState& state);  // makes bags ready whose time is over; false: none
    static int GetTimedBagUnlockSeconds(int bagId);
    static bool StartTimedBagForSlot(OfflineBackendState& state, int slot);
    static bool TryPayToOpenTimedBag(OfflineBackendState& state, int slot, int& pricePaid);  // in cash
    static bool TryMarkTimedBagReadyForAdOpen(OfflineBackendState& state, int slot);

    // ==== Slots

    static OfflineTimedBagSlot* FindBagInSlot(Slots& slots, int slot);
    static bool TryFindFirstEmptySlot(const Slots& slots, int& slot);
    static int TakeBagFromSlot(OfflineBackendState& state, int slot);  // its id, or 0; the bags after it move up
    static void CompactTimedBagSlots(OfflineBackendState& state);

    // ==== Replies

    static vazizo::timed_bag_info BuildTimedBagInfo(const BotMatchEndOutcome& outcome);
    static void AppendResponseTimedBags(vazizo::start_timed_bag_for_slot_response& response,
                                        const OfflineBackendState& state);
    static void AppendSessionTimedBags(vazizo::session_state& session, OfflineBackendState& state);
};
