#include "events/league/wcPrizeEntry.h"

#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE(wcPrizeEntry, PoolingSliderEntry) {
    FIELDS(cashSprite, coinSprite, rank, top100, others, top100Icon, othersIcon);
}

static void ShowAmount(engine::Text* label, const std::string& amount) {
    int number = 0;
    engine::Parse(amount, number) ? ShowNumber(label, number) : ShowText(label, amount);
}

void wcPrizeEntry::SetValues(const std::any& content, int index) {
    const auto& prize = std::any_cast<const wcPrizeEntryData&>(content);
    rank->SetText("#" + prize.rank);
    ShowAmount(top100, prize.top100);
    ShowAmount(others, prize.others);
    top100Icon->SetSprite(prize.isTop100Cash ? cashSprite : coinSprite);
    othersIcon->SetSprite(prize.isOthersCash ? cashSprite : coinSprite);
    Index = index;
}
