#include "promotions/game/bundles/POMBundleContainer.h"

#include <algorithm>

#include "engine/scene/Type.h"

DESCRIBE_RECORD(POMItemUIDataSO) {
    FIELDS(textsColor, outlinesColor, progressBarColor, bottomStrokeColor, strokeColor, blackStrokeColor,
           backgroundColor, backgroundColor2, priceUnderlineColor, gradientColor, insideGradientColor,
           insideStrokeColor);
}

DESCRIBE_RECORD(StringTuple) {
    FIELDS(First, Second);
}

DESCRIBE(POMBundleContainer) {
    FIELDS(divider1Color, divider2Color, header, prize, itemsCotent, itemsUIData, localizationIds);
}

int POMBundleContainer::GetChildCount() const {
    return Owner().ChildCount();
}

std::string POMBundleContainer::GetLocalizationId(const std::string& id) const {
    const auto entry = std::ranges::find(localizationIds, id, &StringTuple::First);
    return id.empty() || entry == localizationIds.end() ? id : entry->Second;
}

bool POMBundleContainer::IsCompleteFor(int itemCount) const {
    return header && prize && std::ssize(itemsCotent) == itemCount && std::ssize(itemsUIData) == itemCount &&
           std::ranges::all_of(itemsCotent, [](const auto& content) { return content != nullptr; });
}
