#pragma once
// A stage's prize in a popup: cards, coins, an extra item, the cup, and the number of wins that it takes.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "events/progress/PrizeParts.h"

class LocalizedRtlText;
struct SpecialEventDataSO;
namespace engine {
class Text;
}

class SpecialEventCupPrizeInfo : public engine::Component {
public:
    using TokenCombination = ::TokenCombination;
    using Object = engine::Ref<engine::SceneObject>;

    Object cupContainer;
    engine::Ref<LocalizedRtlText> winsCountText;
    engine::Ref<engine::Text> coinsAmount, extraItemAmount;
    Object plusCoinsContainer, plusCupContainer, plusItemContainer;  // plus signs of coins and cup; the extra item
    PrizeParts::CoinStacks coinVariation;
    std::vector<TokenCombination> tokensCombinations;
    std::shared_ptr<const engine::Sprite> randomCardSprite, normalCardSprite;
    float waitBeforeChangeColor = 0.1f, timeForFade = 1.35f;  // seconds, of random cards
    bool showCoinsCount = false;                              // shows the word "coins" after the amount

    // `cupIndex`: 0 is bronze. The text shows `winsCount` + 1 wins. Templates and design may be nullptr.
    virtual void Setup(const SpecialEventPrize& rewards, const CupSprite* cupTemplate,
                       const engine::SceneObject* logoTemplate, int cupIndex, int winsCount,
                       std::shared_ptr<SpecialEventDataSO> design, bool showCup, bool showWinsCount,
                       bool showCoinsCountUnused, const SpecialEventPrize& vipRewards);
    void OnClose();
    void StopCoroutines();
    void RestartAnimations();
    bool IsAnimating() const;

protected:
    std::shared_ptr<SpecialEventDataSO> so;

private:
    void ShowCards(const PrizeParts& parts);
    void ShowCoins(const PrizeParts& parts) const;

    Object instantiatedUICup_;
    std::vector<engine::Ref<UICardContainerElements>> animatedCardsList_;  // the random ones
    std::vector<engine::RoutineHandle> animations_;
};
