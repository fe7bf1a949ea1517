#include "localbackend/economy/OfflineBagShopGuaranteeCatalog.h"

#include "engine/base/Text.h"

const ShopBagGuaranteeDefinition ShopBagGuaranteeDefinition::Empty;

const ShopBagGuaranteeDefinition& OfflineBagShopGuaranteeCatalog::Get(std::string_view category) {
    static const std::pair<std::string_view, ShopBagGuaranteeDefinition> ByCategory[] = {
        {"common", ParseEnglish("Guaranteed: 1 Premium Ball (x2) and 1 stat (x2)")},
        {"premium", ParseEnglish("Guaranteed: 1 VIP ball (x1) or 1 Premium ball (x5) and 1 stat (x5)")},
        {"vip", ParseEnglish("Guaranteed: 1 VIP Ball (x3) and 1 stat (x10)")}};
    for (const auto& [name, definition] : ByCategory)
        if (engine::SameIgnoringCase(name, category)) return definition;
    return ShopBagGuaranteeDefinition::Empty;
}

// Each count, "(x2)", belongs to the words before it.
ShopBagGuaranteeDefinition OfflineBagShopGuaranteeCatalog::ParseEnglish(const std::string& text) {
    ShopBagGuaranteeDefinition definition;
    for (const std::string& promise : engine::Split(engine::Lower(text), ')')) {
        size_t count = promise.rfind("(x");
        int quantity = 0;
        if (count == promise.npos || !engine::Parse(promise.substr(count + 2), quantity)) continue;
        std::vector<std::string> words = engine::Split(" - - " + promise.substr(0, count), ' ');
        std::erase(words, "");
        const std::string &thing = words.back(), &rank = words[words.size() - 2];
        if (thing == "ball" && (rank == "vip" || rank == "premium")) definition.BallOptions.push_back({rank, quantity});
        if (thing == "stat" && definition.SkillQuantity == 0) definition.SkillQuantity = quantity;
    }
    return definition;
}
