#pragma once
// Which bags the bag page opens, in which order: a forced sequence, then the player's bags that fit the criteria.
#include <optional>
#include <vector>

#include "economy/types.h"

enum class OpeningFlowCriteria { AllCommon, AllPremium, AllVip, AllBags };

struct BagCategoryExtensions {
    static constexpr OpeningFlowCriteria ToCriteriaCategory(BagCategory category) {
        return category <= BagCategory::vip ? static_cast<OpeningFlowCriteria>(category) : OpeningFlowCriteria::AllBags;
    }
};

class OpenBagSetupData {
public:
    using OpeningFlowCriteria = ::OpeningFlowCriteria;
    using OpeningPriorityCriteria = ::OpeningPriorityCriteria;

    explicit OpenBagSetupData(OpeningFlowCriteria criteria, bool forcedOnly = false,
                              std::vector<BagCategory> forcedFlow = {});

    std::vector<BagCategory> ForcedOpeningFlow;
    bool ForcedOpeningFlowOnly;
    OpeningPriorityCriteria openingBagPriorityCriteria;  // as configured
    OpeningFlowCriteria openingBagFlowCriteria;

    std::optional<BagCategory> GetNextBagToOpen() const;
    int GetNumberOfBagsToOpen() const;
    OpeningFlowCriteria GetVisibleOpeningFlowCriteria() const;
    void OnBagOpened();

private:
    size_t openingIdx_ = 0;  // how many of the forced sequence have been opened
};
