#include "analytics/VazizoABTests.h"

#include "engine/base/Text.h"
#include "engine/scene/PerRun.h"
#include "protocol/abtest_registration.h"

static engine::PerRun<VazizoABTests> instance;

VazizoABTests& VazizoABTests::Instance() {
    return *instance;
}

static bool IsBag(int productId) {
    return productId >= 3000 && productId <= 3005;
}

// Each kind of bag has two products, whose ids differ by 3.
static std::string KindOfBag(int productId) {
    static constexpr const char* kinds[] = {"bag_common", "bag_premium", "bag_vip"};
    return IsBag(productId) ? kinds[productId % 3] : engine::ToText(productId);
}

void VazizoABTests::TreatABTestData(const std::vector<vazizo::abtest_registration>& tests) {
    static constexpr std::string_view marker = "incremental_price-";
    tests_.clear();
    bagsIncrementalPrice_.clear();
    for (const vazizo::abtest_registration& test : tests) {
        std::string id = test.test_id.value_or(""), group = test.test_group.value_or("");
        if (id.empty()) continue;
        if (size_t place = id.find(marker); place != id.npos)
            bagsIncrementalPrice_.Set(id.substr(place + marker.size()), group);
        tests_.Set(std::move(id), std::move(group));
    }
}

std::string VazizoABTests::GetGroupForAbTest(std::string_view testId) const {
    const std::string* group = tests_.Find(testId);
    return group ? *group : "";
}

bool VazizoABTests::UseBagIncrementalPrices(int productId) const {
    return bagsIncrementalPrice_.contains(KindOfBag(productId));
}

std::string VazizoABTests::GetGroupBagIncrementalPrices(int productId) const {
    const std::string* group = IsBag(productId) ? bagsIncrementalPrice_.Find(KindOfBag(productId)) : nullptr;
    return group ? *group : ControlGroupName;
}

bool VazizoABTests::ArePromoBagsAvailable(int productId) const {
    return GetGroupBagIncrementalPrices(productId) == ControlGroupName;
}
