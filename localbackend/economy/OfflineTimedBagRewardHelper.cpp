#include "localbackend/economy/OfflineTimedBagRewardHelper.h"

#include <algorithm>

#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/timedbags/TimedBagData.h"
#include "localbackend/economy/OfflineBagConfigCatalog.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/session_state.h"
#include "protocol/start_timed_bag_for_slot_response.h"
#include "protocol/timed_bag_info.h"

using namespace engine;

namespace {

using TimedBags = OfflineTimedBagRewardHelper;

bool SlotIs(const OfflineTimedBagSlot& bag, std::string_view status) {
    return SameIgnoringCase(bag.status, status);
}

bool SlotIsReady(const OfflineTimedBagSlot& bag) {
    return bag.isReady || SlotIs(bag, "ready");
}

void MakeSlotReady(OfflineTimedBagSlot& bag, int64_t since) {
    bag.status = "ready";
    bag.isReady = true;
    bag.unlockAtUnixMs = since;
}

// Never more than its whole time, also when the clock was set back.
int SlotSecondsLeft(const OfflineTimedBagSlot& bag) {
    return std::clamp(SaturatedInt(bag.unlockAtUnixMs - OfflineProtobufBuilders::CurrentServerSeconds()), 0,
                      TimedBags::GetTimedBagUnlockSeconds(bag.bagId));
}

TimedBags::BotMatchEndOutcome PutIntoSlot(OfflineBackendState& state, int bagId, std::string_view category,
                                          int league) {
    int slot = 0;
    if (!TimedBags::TryFindFirstEmptySlot(state.timedBags, slot)) return {.wouldHaveWonTimedBag = true};
    state.timedBags.push_back(
        {.slotIndex = slot, .bagId = bagId, .category = std::string(category), .configTierId = league});
    return {
        .grantedBag = true, .grantedBagId = bagId, .grantedCategory = std::string(category), .configTierId = league};
}

// Returns whether this win earns a bag.
bool CountWinForBag(OfflineBackendState& state, bool isCareerMatch) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (isCareerMatch && configuration && !configuration->TimedBagsInCareer()) return false;
    int winsForBag = configuration ? std::max(1, configuration->TimedBagsFrequencyPerVictory()) : 2;
    if (++state.timedBagVictoriesSinceLastRoll % winsForBag != 0) return false;
    state.timedBagVictoriesSinceLastRoll = 0;
    return true;
}

vazizo::user_timed_bag ViewOfSlot(const OfflineTimedBagSlot& bag) {
    using Status = vazizo::user_timed_bag::status_enum;
    vazizo::user_timed_bag view{.slot = bag.slotIndex,
                                .status = Status::collected,
                                .id = static_cast<uint32_t>(bag.bagId),
                                .category = bag.category,
                                .tier_id = static_cast<uint32_t>(std::max(0, bag.configTierId))};
    if (SlotIs(bag, "waiting")) {
        view.status = Status::waiting;
        view.seconds_remaining = SlotSecondsLeft(bag);
        view.expiration_time =
            static_cast<uint32_t>(OfflineProtobufBuilders::CurrentServerSeconds() + view.seconds_remaining);
    } else if (SlotIsReady(bag)) {
        view.status = Status::ready;
        view.expiration_time = static_cast<uint32_t>(std::max<int64_t>(0, bag.unlockAtUnixMs));
    }
    return view;
}

std::vector<vazizo::user_timed_bag> ViewsOfSlots(const OfflineBackendState& state) {
    std::vector<vazizo::user_timed_bag> views;
    for (int slot = 1; slot <= TimedBags::TimedBagSlotCount; ++slot)
        views.push_back({.slot = slot, .status = vazizo::user_timed_bag::status_enum::empty});
    for (const OfflineTimedBagSlot& bag : state.timedBags)
        if (bag.slotIndex >= 1 && bag.slotIndex <= TimedBags::TimedBagSlotCount)
            views[bag.slotIndex - 1] = ViewOfSlot(bag);
    return views;
}

}  // namespace

// ---- Winning

OfflineTimedBagRewardHelper::BotMatchEndOutcome OfflineTimedBagRewardHelper::OnBotMatchEnd(
    OfflineBackendState& state, bool quitRequested, bool playerWon, int matchTierId, bool isCareerMatch, Random& rng) {
    if (quitRequested || ++state.tutorialBotMatchesCompleted < TutorialBotMatchesBeforeBagGrant) return {};
    if (!state.tutorialTimedBagGranted) {
        if (!state.timedBags.empty()) return {};
        BotMatchEndOutcome outcome = PutIntoSlot(state, TutorialBagId, "tutorial", 1);
        state.tutorialTimedBagGranted = true;
        EnsureTutorialIndexForOccupiedBag(state);
        return outcome;
    }
    if (!playerWon || !CountWinForBag(state, isCareerMatch)) return {};
    int league = GetTimedBagTierBucket(matchTierId), bagId = 0;
    std::string_view category = RollTimedBagCategory(league, rng);
    if (!TryResolveTimedBagId(league, category, bagId)) return {.wouldHaveWonTimedBag = true};
    return PutIntoSlot(state, bagId, category, league);
}

int OfflineTimedBagRewardHelper::GetTimedBagTierBucket(int matchTierId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return 1;
    const auto& tiers = configuration->tiersData;
    auto tier = tiers.Get(matchTierId >= 1 && tiers.contains(matchTierId) ? matchTierId : 1);
    if (!tier) return 1;
    return tier->TierId > 0 ? tier->TierId : tier->id;
}

std::string_view OfflineTimedBagRewardHelper::RollTimedBagCategory(int tierBucket, Random& rng) {
    static constexpr std::pair<int, int> byTwoLeagues[] = {{75, 97}, {60, 92}, {45, 85}};  // economy.py reads them
    auto [premiumFrom, vipFrom] = byTwoLeagues[(std::clamp(tierBucket, 1, 6) - 1) / 2];
    int roll = rng.Range(0, 100);
    return roll >= vipFrom ? "vip" : roll >= premiumFrom ? "premium" : "common";
}

bool OfflineTimedBagRewardHelper::TryResolveTimedBagId(int tierBucket, std::string_view category, int& bagId) {
    category = NormalizeTimedBagCategory(category);
    bagId = (category == "vip" ? 3108 : category == "premium" ? 3104 : 3100) + std::clamp(tierBucket, 1, 6);
    return !ConfigurationManager::Instance() || OfflineBagConfigCatalog::TryGetTimedBag(bagId);
}

std::string_view OfflineTimedBagRewardHelper::NormalizeTimedBagCategory(std::string_view category) {
    constexpr std::string_view kTimed = "timed";
    std::string name = Lower(Trim(category));
    if (name.starts_with(kTimed)) name.erase(0, kTimed.size());
    return name == "tutorial" ? "tutorial" : OfflineBagConfigCatalog::NormalizeCardTier(name);
}

void OfflineTimedBagRewardHelper::EnsureTutorialIndexForOccupiedBag(OfflineBackendState& state) {
    if (!state.timedBags.empty()) state.tutorialIndex = std::max(state.tutorialIndex, TimedBagsTutorialStateIndex);
}

// ---- Unlocking

bool OfflineTimedBagRewardHelper::RefreshTimedBagStates(OfflineBackendState& state) {
    bool hasChanged = false;
    for (OfflineTimedBagSlot& bag : state.timedBags) {
        if (!SlotIs(bag, "waiting") || SlotSecondsLeft(bag) > 0) continue;
        MakeSlotReady(bag, bag.unlockAtUnixMs);
        hasChanged = true;
    }
    return hasChanged;
}

int OfflineTimedBagRewardHelper::GetTimedBagUnlockSeconds(int bagId) {
    if (bagId == TutorialBagId) return TutorialBagUnlockSeconds;
    auto kind = OfflineBagConfigCatalog::TryGetTimedBag(bagId);
    return kind && kind->TimeMax >= 1 ? kind->TimeMax : 300;
}

bool OfflineTimedBagRewardHelper::StartTimedBagForSlot(OfflineBackendState& state, int slot) {
    RefreshTimedBagStates(state);
    OfflineTimedBagSlot* bag = FindBagInSlot(state.timedBags, slot);
    if (!bag || !SlotIs(*bag, "collected")) return false;
    bag->status = "waiting";
    bag->isReady = false;
    bag->unlockAtUnixMs = OfflineProtobufBuilders::CurrentServerSeconds() + GetTimedBagUnlockSeconds(bag->bagId);
    return true;
}

static std::optional<int> PriceToOpenSlot(const OfflineTimedBagSlot& bag) {
    auto kind = OfflineBagConfigCatalog::TryGetTimedBag(bag.bagId);
    if (kind && SlotIs(bag, "collected")) return kind->MaxPriceToOpen();
    if (!kind || !SlotIs(bag, "waiting")) return std::nullopt;
    if (kind->TimePerPrice == 0) return 0;
    return CeilToInt(static_cast<double>(SlotSecondsLeft(bag)) * kind->OpenPricePerTime / kind->TimePerPrice);
}

bool OfflineTimedBagRewardHelper::TryPayToOpenTimedBag(OfflineBackendState& state, int slot, int& pricePaid) {
    pricePaid = 0;
    RefreshTimedBagStates(state);
    OfflineTimedBagSlot* bag = FindBagInSlot(state.timedBags, slot);
    if (!bag || SlotIsReady(*bag)) return bag != nullptr;
    std::optional<int> price = PriceToOpenSlot(*bag);
    if (!price || !OfflineCurrencyHelper::TryDebitCurrency(state, "cash", *price)) return false;
    pricePaid = *price;
    MakeSlotReady(*bag, OfflineProtobufBuilders::CurrentServerSeconds());
    return true;
}

bool OfflineTimedBagRewardHelper::TryMarkTimedBagReadyForAdOpen(OfflineBackendState& state, int slot) {
    RefreshTimedBagStates(state);
    OfflineTimedBagSlot* bag = FindBagInSlot(state.timedBags, slot);
    if (!bag || SlotIsReady(*bag)) return bag != nullptr;
    if (!SlotIs(*bag, "waiting") && !SlotIs(*bag, "collected")) return false;
    MakeSlotReady(*bag, OfflineProtobufBuilders::CurrentServerSeconds());
    return true;
}

// ---- Slots

OfflineTimedBagSlot* OfflineTimedBagRewardHelper::FindBagInSlot(Slots& slots, int slot) {
    auto bag = std::ranges::find(slots, slot, &OfflineTimedBagSlot::slotIndex);
    return bag == slots.end() ? nullptr : &*bag;
}

bool OfflineTimedBagRewardHelper::TryFindFirstEmptySlot(const Slots& slots, int& slot) {
    for (slot = 1; slot <= TimedBagSlotCount; ++slot)
        if (std::ranges::count(slots, slot, &OfflineTimedBagSlot::slotIndex) == 0) return true;
    slot = 0;
    return false;
}

int OfflineTimedBagRewardHelper::TakeBagFromSlot(OfflineBackendState& state, int slot) {
    auto bag = std::ranges::find(state.timedBags, slot, &OfflineTimedBagSlot::slotIndex);
    if (bag == state.timedBags.end()) return 0;
    int bagId = bag->bagId;
    state.timedBags.erase(bag);
    CompactTimedBagSlots(state);
    return bagId;
}

void OfflineTimedBagRewardHelper::CompactTimedBagSlots(OfflineBackendState& state) {
    std::ranges::stable_sort(state.timedBags, {}, &OfflineTimedBagSlot::slotIndex);
    int slot = 0;
    for (OfflineTimedBagSlot& bag : state.timedBags) bag.slotIndex = ++slot;
}

// ---- Replies

vazizo::timed_bag_info OfflineTimedBagRewardHelper::BuildTimedBagInfo(const BotMatchEndOutcome& outcome) {
    vazizo::timed_bag_info info{.would_have_won_timed_bag = outcome.wouldHaveWonTimedBag};
    if (outcome.grantedBag)
        info.new_user_timed_bag = ViewOfSlot({.bagId = outcome.grantedBagId, .category = outcome.grantedCategory});
    return info;
}

void OfflineTimedBagRewardHelper::AppendResponseTimedBags(vazizo::start_timed_bag_for_slot_response& response,
                                                          const OfflineBackendState& state) {
    response.user_timed_bags = ViewsOfSlots(state);
}

void OfflineTimedBagRewardHelper::AppendSessionTimedBags(vazizo::session_state& session, OfflineBackendState& state) {
    RefreshTimedBagStates(state);
    session.user_timed_bags = ViewsOfSlots(state);
}
