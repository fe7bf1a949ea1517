#include "events/progress/SpecialEventProgressPrizeUI.h"

#include <algorithm>

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/progress/UICardContainerElements.h"
#include "ui/Show.h"

DESCRIBE(SpecialEventProgressPrizeUI, SpecialEventProgressUI) {
    FIELDS(bg, coins, plus, content, cupContainer, contentWithoutCupGO, contentWithCupGO, tokensCombinations,
           coinsVariations, tokensCombinationsWithoutCup, coinsVariationsWithoutCup, extraItemContainerGO, extraItemImg,
           extraItemCount, randomCardSprite, waitBeforeChangeColor, timeForFade, showCup);
}

void SpecialEventProgressPrizeUI::Setup(const CupSprite* cupTemplate, const engine::SceneObject* logoTemplate,
                                        int cupIndex, const SpecialEventPrize& rewards,
                                        const std::shared_ptr<SpecialEventDataSO>&, bool givesCup) {
    showCup = givesCup;
    Show(contentWithCupGO, showCup);
    Show(contentWithoutCupGO, !showCup);
    if (showCup) PrizeParts::PlaceCup(cupTemplate, cupContainer, cupIndex, logoTemplate);
    if (!rewards) return;

    const PrizeParts parts(*rewards);
    ShowCards(parts, showCup ? tokensCombinations : tokensCombinationsWithoutCup);
    parts.ShowCoins(showCup ? coinsVariations : coinsVariationsWithoutCup);
    Show(extraItemContainerGO, parts.extraItem);
    if (parts.extraItem) ShowText(extraItemCount, engine::Str("+", parts.extraItem->quantity));
}

void SpecialEventProgressPrizeUI::ShowCards(const PrizeParts& parts, const std::vector<TokenCombination>& layouts) {
    particleReferences_.clear();
    const TokenCombination* used = parts.LayoutAmong(layouts);
    for (const TokenCombination& layout : layouts)
        for (UICardContainerElements* card : layout.tokens) Show(card, &layout == used);
    if (!used) return;

    Show(used->parent, true);
    for (size_t i = 0; i < std::min(used->tokens.size(), parts.cards.size()); ++i) {
        UICardContainerElements* card = used->tokens[i];
        if (parts.cards[i] == SpecialEventReward::Type::RandomCard) {
            animations_.push_back(card->ShowRandom(randomCardSprite, timeForFade, waitBeforeChangeColor));
        } else {
            card->StopLightAnimation();
            card->ShowRarity(parts.cards[i]);
        }
        for (engine::ParticleSystem* particles : {card->GetFirstParticleSystem(), card->GetSecondParticleSystem()})
            if (particles) particleReferences_.push_back(particles);
    }
}

void SpecialEventProgressPrizeUI::ToggleParticles(bool value) {
    for (engine::ParticleSystem* particles : particleReferences_) {
        particles->Clear();
        particles->SetEmission(value);
    }
}

void SpecialEventProgressPrizeUI::KillCoroutines() {
    for (engine::RoutineHandle& animation : animations_) animation.Stop();
}
