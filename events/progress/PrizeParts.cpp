#include "events/progress/PrizeParts.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "core/text/StringUtils.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "engine/ui/UIImage.h"
#include "events/cups/CupSprite.h"
#include "events/progress/UICardContainerElements.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE_RECORD(TokenCombination) {
    FIELDS(tokens, parent);
}

PrizeParts::PrizeParts(const SpecialEventRewards& rewards) {
    for (const SpecialEventReward& reward : rewards) {
        if (reward.type == SpecialEventReward::Type::Coins)
            coins = reward.quantity;
        else if (reward.type == SpecialEventReward::Type::ExtraItem)
            extraItem = &reward;
        else
            cards.push_back(reward.type);
    }
}

const TokenCombination* PrizeParts::LayoutAmong(const std::vector<TokenCombination>& layouts) const {
    const size_t places = std::min(layouts.size(), cards.size());
    return places > 0 ? &layouts[places - 1] : nullptr;
}

void PrizeParts::ShowCoins(const CoinStacks& stacks) const {
    constexpr int kMediumFrom = 19'000, kLargeFrom = 49'000;
    if (stacks.empty()) return;
    Show(stacks[0]->Owner().Parent(), coins > 0);
    const size_t size = (coins >= kMediumFrom) + (coins >= kLargeFrom);
    for (size_t i = 0; i < stacks.size(); ++i) Show(stacks[i], i == size);
}

engine::SceneObject* PrizeParts::PlaceCup(const CupSprite* cupTemplate, engine::SceneObject* container, int cupIndex,
                                          const engine::SceneObject* logoTemplate) {
    if (!cupTemplate || !container) return nullptr;
    engine::SceneObject* cup = engine::World::Clone(cupTemplate->Owner(), container);
    cup->SetActive(true);
    cup->Get<CupSprite>()->Setup(cupIndex, logoTemplate);
    return cup;
}

std::shared_ptr<const engine::Sprite> PrizeParts::IconOfProduct(int productId) {
    if (!PlayerData::ProductIsCustomizationItem(productId)) return UIData::Get()->GetSpriteById(productId, 0);
    const auto* item = CharacterCustomizationManager::Get()->GetCustomizationItem(productId);
    const auto extraData = SpecialEventsManager::Get()->GetShownEventExtraData();
    return item && extraData ? extraData->GetSpriteById(item->tag) : nullptr;
}

std::string PrizeParts::AmountOfMoneyAlone(const SpecialEventPrize& prize) {
    if (!prize || prize->size() != 1) return {};
    const SpecialEventReward& only = prize->front();
    const bool isMoney = PlayerData::ProductIsHardCurrency(only.id) || PlayerData::ProductIsSoftCurrency(only.id);
    return isMoney ? Vosk::Core::StringUtils::FormatGroupSeparator(only.quantity) : "";
}
