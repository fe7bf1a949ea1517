#include "events/progress/SpecialEventCupPrizeInfo.h"

#include <algorithm>

#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "events/progress/UICardContainerElements.h"
#include "ui/Show.h"
#include "ui/text/LocalizedRtlText.h"

DESCRIBE(SpecialEventCupPrizeInfo) {
    FIELDS(cupContainer, winsCountText, coinsAmount, extraItemAmount, plusCoinsContainer, plusCupContainer,
           plusItemContainer, coinVariation, tokensCombinations, randomCardSprite, normalCardSprite,
           waitBeforeChangeColor, timeForFade, showCoinsCount);
    METHODS(OnClose, StopCoroutines, RestartAnimations, IsAnimating);
}

void SpecialEventCupPrizeInfo::Setup(const SpecialEventPrize& rewards, const CupSprite* cupTemplate,
                                     const engine::SceneObject* logoTemplate, int cupIndex, int winsCount,
                                     std::shared_ptr<SpecialEventDataSO> design, bool showCup, bool showWinsCount, bool,
                                     const SpecialEventPrize&) {
    if (instantiatedUICup_) instantiatedUICup_->DestroyNow();
    so = std::move(design);

    const SpecialEventRewards given = rewards.value_or(SpecialEventRewards());
    const PrizeParts parts(given);
    ShowCards(parts);
    ShowCoins(parts);
    Show(plusItemContainer, parts.extraItem);
    if (parts.extraItem) ShowText(extraItemAmount, engine::Str("+", parts.extraItem->quantity));

    Show(plusCupContainer, showCup);
    Show(cupContainer, showCup);
    if (showCup) instantiatedUICup_ = PrizeParts::PlaceCup(cupTemplate, cupContainer, cupIndex, logoTemplate);

    if (!winsCountText) return;
    Show(winsCountText->Owner().Parent(), showWinsCount);
    winsCountText->SetLocalizationId("special_event_info_wins", "$", engine::ToText(winsCount + 1), false);
}

void SpecialEventCupPrizeInfo::ShowCards(const PrizeParts& parts) {
    OnClose();
    animatedCardsList_.clear();
    const TokenCombination* used = parts.LayoutAmong(tokensCombinations);
    for (const TokenCombination& layout : tokensCombinations) Show(layout.parent, &layout == used);
    for (size_t i = 0; used && i < std::min(used->tokens.size(), parts.cards.size()); ++i) {
        UICardContainerElements* card = used->tokens[i];
        if (parts.cards[i] == SpecialEventReward::Type::RandomCard) {
            animatedCardsList_.push_back(card);
        } else {
            if (normalCardSprite) card->ChangeCardIconSprite(normalCardSprite);
            card->ShowRarity(parts.cards[i]);
        }
    }
    RestartAnimations();
}

void SpecialEventCupPrizeInfo::ShowCoins(const PrizeParts& parts) const {
    parts.ShowCoins(coinVariation);
    Show(plusCoinsContainer, parts.coins > 0);
    const std::string amount = Vosk::Core::StringUtils::FormatGroupSeparator(parts.coins);
    ShowText(coinsAmount, showCoinsCount ? amount + " " + Translate("shop_bt_coins") : amount);
}

void SpecialEventCupPrizeInfo::OnClose() {
    for (const TokenCombination& layout : tokensCombinations)
        if (layout.parent->IsActiveSelf())
            for (UICardContainerElements* card : layout.tokens) card->DestroyElements();
}

void SpecialEventCupPrizeInfo::StopCoroutines() {
    for (engine::RoutineHandle& animation : animations_) animation.Stop();
}

void SpecialEventCupPrizeInfo::RestartAnimations() {
    if (IsAnimating()) return;
    animations_.clear();
    for (UICardContainerElements* card : animatedCardsList_)
        animations_.push_back(card->ShowRandom(randomCardSprite, timeForFade, waitBeforeChangeColor));
}

bool SpecialEventCupPrizeInfo::IsAnimating() const {
    return std::ranges::any_of(animations_, &engine::RoutineHandle::IsRunning);
}
