#pragma once
// What the widgets that draw an event's prizes have in common.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "events/SpecialEventReward.h"

class CupSprite;
class UICardContainerElements;
namespace engine {
class SceneObject;
class Sprite;
class UIImage;
}  // namespace engine

// A layout for a number of cards. A widget's first layout is for one card, its second for two, and so on.
struct TokenCombination {
    std::vector<engine::Ref<UICardContainerElements>> tokens;
    engine::Ref<engine::SceneObject> parent;
};

// A prize, sorted into what is drawn.
struct PrizeParts {
    using CoinStacks = std::vector<engine::Ref<engine::UIImage>>;  // small, medium and large, below one parent

    std::vector<SpecialEventReward::Type> cards;
    int coins = 0;
    const SpecialEventReward* extraItem = nullptr;

    explicit PrizeParts(const SpecialEventRewards& rewards);

    const TokenCombination* LayoutAmong(const std::vector<TokenCombination>& layouts) const;  // none without cards
    void ShowCoins(const CoinStacks& stacks) const;

    static std::string AmountOfMoneyAlone(const SpecialEventPrize& prize);  // empty unless the prize is only money
    // nullptr without a template.
    static engine::SceneObject* PlaceCup(const CupSprite* cupTemplate, engine::SceneObject* container, int cupIndex,
                                         const engine::SceneObject* logoTemplate);
    // Customization items have their icons in the event's extra data; nullptr if that isn't in memory.
    static std::shared_ptr<const engine::Sprite> IconOfProduct(int productId);
};
