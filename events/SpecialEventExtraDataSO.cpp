#include "events/SpecialEventExtraDataSO.h"

#include <algorithm>

std::string SpecialEventExtraDataSO::GetLocalizationById(std::string_view id) const {
    const auto found = std::ranges::find(localizationIds, id, &LocalizationId::id);
    return found != localizationIds.end() ? found->localizationId : "";
}

SpecialEventExtraDataSO::Picture SpecialEventExtraDataSO::GetSpriteById(std::string_view id) const {
    const auto found = std::ranges::find(otherSprites, id, &SpritesWithId::id);
    return found != otherSprites.end() ? found->sprite : nullptr;
}
