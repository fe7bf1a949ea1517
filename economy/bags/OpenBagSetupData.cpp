#include "economy/bags/OpenBagSetupData.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"

static int BagsOwnedOf(BagCategory category) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const PlayerData* player = PlayerData::Instance();
    auto bag = configuration ? configuration->GetBagInfo(category) : nullptr;
    const PlayerData::ProductInfo* owned = bag && player ? player->GetBagsInfo(bag->id) : nullptr;
    return owned ? std::max(owned->quantity, 0) : 0;
}

// From the lowest to the highest.
static std::vector<BagCategory> BagCategoriesOf(OpeningFlowCriteria criteria) {
    if (criteria < OpeningFlowCriteria::AllBags) return {static_cast<BagCategory>(criteria)};
    return {BagCategory::common, BagCategory::premium, BagCategory::vip};
}

static int BagsOwnedOf(OpeningFlowCriteria criteria) {
    int bags = 0;
    for (BagCategory category : BagCategoriesOf(criteria)) bags += BagsOwnedOf(category);
    return bags;
}

OpenBagSetupData::OpenBagSetupData(OpeningFlowCriteria criteria, bool forcedOnly, std::vector<BagCategory> forcedFlow)
    : ForcedOpeningFlow(std::move(forcedFlow)), ForcedOpeningFlowOnly(forcedOnly), openingBagFlowCriteria(criteria) {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    openingBagPriorityCriteria =
        configuration ? configuration->GetAllBagsPriorityOrder() : OpeningPriorityCriteria::BottomUp;
}

std::optional<BagCategory> OpenBagSetupData::GetNextBagToOpen() const {
    if (openingIdx_ < ForcedOpeningFlow.size()) return ForcedOpeningFlow[openingIdx_];
    if (ForcedOpeningFlowOnly && !ForcedOpeningFlow.empty()) return std::nullopt;

    std::vector<BagCategory> categories = BagCategoriesOf(openingBagFlowCriteria);
    if (openingBagPriorityCriteria == OpeningPriorityCriteria::TopDown) std::ranges::reverse(categories);
    for (BagCategory category : categories)
        if (BagsOwnedOf(category) > 0) return category;
    return std::nullopt;
}

int OpenBagSetupData::GetNumberOfBagsToOpen() const {
    if (ForcedOpeningFlowOnly && !ForcedOpeningFlow.empty())
        return static_cast<int>(ForcedOpeningFlow.size() - openingIdx_);
    return BagsOwnedOf(openingBagFlowCriteria);
}

OpeningFlowCriteria OpenBagSetupData::GetVisibleOpeningFlowCriteria() const {
    int forced = static_cast<int>(ForcedOpeningFlow.size());
    bool opensMore = !ForcedOpeningFlowOnly && BagsOwnedOf(OpeningFlowCriteria::AllBags) > forced;
    if (openingIdx_ == ForcedOpeningFlow.size() || opensMore || ForcedOpeningFlow[0] > BagCategory::vip)
        return openingBagFlowCriteria;
    bool areAlike = std::ranges::count(ForcedOpeningFlow, ForcedOpeningFlow[0]) == forced;
    return areAlike ? BagCategoryExtensions::ToCriteriaCategory(ForcedOpeningFlow[0]) : OpeningFlowCriteria::AllBags;
}

void OpenBagSetupData::OnBagOpened() {
    if (openingIdx_ < ForcedOpeningFlow.size()) ++openingIdx_;
}
