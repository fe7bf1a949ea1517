#pragma once
// The player's groups in A/B tests. They arrive with the session; before that the player is in none.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace vazizo {
struct abtest_registration;
}

class VazizoABTests {
public:
    using Groups = engine::OrderedMap<std::string, std::string>;

    static constexpr const char* ControlGroupName = "default";
    static constexpr bool UseTierSelectionModeDefault = true;

    static VazizoABTests& Instance();

    void TreatABTestData(const std::vector<vazizo::abtest_registration>& tests);
    const Groups& GetCurrentAbTests() const { return tests_; }  // by test id
    bool IsAbTestActive(std::string_view testId) const { return tests_.contains(testId); }
    std::string GetGroupForAbTest(std::string_view testId) const;  // empty when the player isn't in it

    // The prices of a kind of bag depend on the player's group in the test "...incremental_price-bag_common" (or
    // "-bag_premium", "-bag_vip").
    bool UseBagIncrementalPrices(int productId) const;
    std::string GetGroupBagIncrementalPrices(int productId) const;
    bool ArePromoBagsAvailable(int productId) const;
    bool IsBagABTested(std::string_view /*purchaseId*/) const { return false; }

private:
    Groups tests_;
    Groups bagsIncrementalPrice_;  // by kind of bag
};
