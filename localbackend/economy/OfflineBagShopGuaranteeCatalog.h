#pragma once
// The cards that a bag from the shop is sure to hold, parsed from an English sentence.
#include <string>
#include <string_view>
#include <vector>

struct GuaranteedBallOption {
    std::string BallCategory;  // "premium" or "vip"
    int Quantity = 0;
};

struct ShopBagGuaranteeDefinition {
    static const ShopBagGuaranteeDefinition Empty;

    std::vector<GuaranteedBallOption> BallOptions;  // the bag holds one of them
    int SkillQuantity = 0;
};

struct OfflineBagShopGuaranteeCatalog {
    static const ShopBagGuaranteeDefinition& Get(std::string_view category);
    static ShopBagGuaranteeDefinition ParseEnglish(const std::string& text);
};
