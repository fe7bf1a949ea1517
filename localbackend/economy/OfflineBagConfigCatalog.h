#pragma once
// What the cards of a bag can be, by tier: "common", "premium" or "vip". The pools are gathered at their first use from
// the game's catalogues of balls, skills and clothes.
#include <memory>
#include <string_view>
#include <vector>

enum class BallCategory;
struct BagData;
struct TimedBagData;

struct OfflineBagConfigCatalog {
    static void EnsureInitialized();
    static void Reset();  // the next use gathers them again

    static const std::vector<int>& GetBagCardProductIds(std::string_view tier);
    static const std::vector<int>& GetBagEligibleBallQuantityIds(std::string_view category);
    static const std::vector<int>& GetBagSkillQuantityIds();

    static std::string_view NormalizeCardTier(std::string_view tier);  // "common" for unknown ones
    static std::string_view MapBallCategory(BallCategory category);

    // nullptr if it isn't configured.
    static std::shared_ptr<BagData> TryGetShopBagByCategory(std::string_view category);
    static std::shared_ptr<TimedBagData> TryGetTimedBag(int bagId);
};
