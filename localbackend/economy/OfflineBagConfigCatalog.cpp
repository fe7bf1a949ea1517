#include "localbackend/economy/OfflineBagConfigCatalog.h"

#include <algorithm>
#include <map>

#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "economy/bags/BagRewardBadgeFilter.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"

using namespace engine;

namespace {

struct BagPools {
    std::map<std::string_view, std::vector<int>> cardsByTier, ballsByTier;
    std::vector<int> skills;
    bool initialized = false;
};

PerRun<BagPools> bagPools;

void AddToPool(std::vector<int>& pool, int id) {
    if (std::ranges::count(pool, id) == 0) pool.push_back(id);
}

void PoolBalls(BagPools& pools) {
    BallsManager* balls = BallsManager::Get();
    if (!balls) return;
    for (const auto& ball : balls->GetBallList()) {
        const auto& data = ball->BallData;
        if (!data || !data->foundInBags || data->QuantityId <= 0 || !ball->IsBallIconAvailable()) continue;
        std::string_view tier = OfflineBagConfigCatalog::MapBallCategory(data->category);
        AddToPool(pools.cardsByTier[tier], data->QuantityId);
        AddToPool(pools.ballsByTier[tier], data->QuantityId);
    }
}

void PoolSkills(BagPools& pools) {
    SkillsManager* skills = SkillsManager::Get();
    if (!skills) return;
    for (const auto& skill : skills->GetAllSkills()) {
        if (!skill->skillData || skill->skillData->QuantityId <= 0) continue;
        AddToPool(pools.skills, skill->skillData->QuantityId);
        for (std::string_view tier : {"common", "premium", "vip"})
            AddToPool(pools.cardsByTier[tier], skill->skillData->QuantityId);
    }
}

void PoolClothes(BagPools& pools) {
    CharacterCustomizationManager* catalogue = CharacterCustomizationManager::Get();
    if (!catalogue) return;
    for (const auto& item : catalogue->GetFilteredItems(CharacterFilterFlag::All, false, true)) {
        bool canBeShown = !NamesPackage(item->package) || item->model;
        if (item->foundInBags && item->id > 0 && canBeShown &&
            !BagRewardBadgeFilter::ShouldExcludeCustomizationItemFromBagPool(item))
            AddToPool(pools.cardsByTier[OfflineBagConfigCatalog::NormalizeCardTier(NameOf(item->rarity))], item->id);
    }
}

}  // namespace

void OfflineBagConfigCatalog::EnsureInitialized() {
    if (bagPools->initialized) return;
    PoolBalls(*bagPools);
    PoolSkills(*bagPools);
    PoolClothes(*bagPools);
    bagPools->initialized = true;
}

void OfflineBagConfigCatalog::Reset() {
    *bagPools = {};
}

const std::vector<int>& OfflineBagConfigCatalog::GetBagCardProductIds(std::string_view tier) {
    EnsureInitialized();
    return bagPools->cardsByTier[NormalizeCardTier(tier)];
}

const std::vector<int>& OfflineBagConfigCatalog::GetBagEligibleBallQuantityIds(std::string_view category) {
    EnsureInitialized();
    return bagPools->ballsByTier[NormalizeCardTier(category)];
}

const std::vector<int>& OfflineBagConfigCatalog::GetBagSkillQuantityIds() {
    EnsureInitialized();
    return bagPools->skills;
}

std::string_view OfflineBagConfigCatalog::NormalizeCardTier(std::string_view tier) {
    for (std::string_view known : {"premium", "vip"})
        if (SameIgnoringCase(Trim(tier), known)) return known;
    return "common";
}

std::string_view OfflineBagConfigCatalog::MapBallCategory(BallCategory category) {
    return category == BallCategory::legendary ? "vip" : NormalizeCardTier(NameOf(category));
}

std::shared_ptr<BagData> OfflineBagConfigCatalog::TryGetShopBagByCategory(std::string_view category) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    BagCategory named;
    return configuration && ParseEnum(category, named, true) ? configuration->GetBagInfo(named) : nullptr;
}

std::shared_ptr<TimedBagData> OfflineBagConfigCatalog::TryGetTimedBag(int bagId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetTimedBagInfo(bagId) : nullptr;
}
