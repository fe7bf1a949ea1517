#pragma once
// A step of an event's track with a prize: cards, coins, an extra item, and the cup.
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "events/progress/PrizeParts.h"
#include "events/progress/SpecialEventProgressUI.h"

struct SpecialEventDataSO;
namespace engine {
class ParticleSystem;
class Text;
}  // namespace engine

class SpecialEventProgressPrizeUI : public SpecialEventProgressUI {
public:
    using TokenCombination = ::TokenCombination;
    using Object = engine::Ref<engine::SceneObject>;

    engine::Ref<engine::UIImage> bg, coins, plus;
    Object content, cupContainer, contentWithoutCupGO, contentWithCupGO;
    std::vector<TokenCombination> tokensCombinations, tokensCombinationsWithoutCup;
    PrizeParts::CoinStacks coinsVariations, coinsVariationsWithoutCup;
    Object extraItemContainerGO;
    engine::Ref<engine::UIImage> extraItemImg;
    engine::Ref<engine::Text> extraItemCount;
    std::shared_ptr<const engine::Sprite> randomCardSprite;
    float waitBeforeChangeColor = 0.1f, timeForFade = 1.35f;  // seconds, of random cards
    bool showCup = false;

    // Call it once. `cupIndex`: 0 is bronze. Templates and design may be nullptr.
    void Setup(const CupSprite* cupTemplate, const engine::SceneObject* logoTemplate, int cupIndex,
               const SpecialEventPrize& rewards, const std::shared_ptr<SpecialEventDataSO>& design, bool givesCup);
    void ToggleParticles(bool value);
    void KillCoroutines();

private:
    void ShowCards(const PrizeParts& parts, const std::vector<TokenCombination>& layouts);

    std::vector<engine::Ref<engine::ParticleSystem>> particleReferences_;
    std::vector<engine::RoutineHandle> animations_;
};
