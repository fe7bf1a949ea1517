#include "events/league/wcPrizeEntry.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

DESCRIBE(wcPrizeEntry, PoolingSliderEntry) {
    FIELDS(cashSprite, coinSprite, rank, top100, others, top100Icon, othersIcon);
}

void wcPrizeEntry::SetValues(const std::any& content, int index) {
    const auto& prize = std::any_cast<const wcPrizeEntryData&>(content);
    rank->SetText("#" + prize.rank);
    top100->SetText(prize.top100);
    others->SetText(prize.others);
    top100Icon->SetSprite(prize.isTop100Cash ? cashSprite : coinSprite);
    othersIcon->SetSprite(prize.isOthersCash ? cashSprite : coinSprite);
    Index = index;
}
