#include "economy/wheel/SpinPrize.h"

#include <string_view>

#include "engine/draw/Sprite.h"
#include "ui/shell/UIData.h"

namespace SpinAndWinData {

std::optional<BagCategory> SpinPrize::Bag() const {
    using enum BagCategory;
    static constexpr std::pair<std::string_view, BagCategory> kBags[] = {{"bag_common", common},
                                                                         {"bag_premium", premium},
                                                                         {"bag_vip", vip},
                                                                         {"timed_bag_common", timedCommon},
                                                                         {"timed_bag_premium", timedPremium},
                                                                         {"timed_bag_vip", timedVip}};
    for (const auto& [name, category] : kBags)
        if (type == name) return category;
    return {};
}

std::shared_ptr<const engine::Sprite> SpinPrize::Icon() const {
    const UIData& pictures = *UIData::Get();
    if (const std::optional<BagCategory> bag = Bag()) return pictures.GetBagSprite(*bag);
    return type == "coins" ? pictures.softCurrencyIcons[2] : pictures.hardCurrencyIcons[2];
}

}  // namespace SpinAndWinData
