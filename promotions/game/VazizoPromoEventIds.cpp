#include "promotions/game/VazizoPromoEventIds.h"

#include "career/tiers/TierData.h"
#include "engine/base/Text.h"
#include "promotions/game/VazizoPromotions.h"

void RaisePromotionEvent(std::string_view name, std::string_view value) {
    if (VazizoPromotions* promotions = VazizoPromotions::Instance())
        promotions->TriggerPromotionEvent(engine::Replace(std::string(name), "$", value));
}

void RaiseMatchPromotionEvents(std::string_view name, const TierData* tier) {
    const auto raise = [&](const char* kind) {
        RaisePromotionEvent(engine::Str(kind, name));
        if (tier) RaisePromotionEvent(engine::Str(kind, name, "_", tier->id));
    };
    raise("");
    if (tier && tier->gameplayType == GameplayTypes::TargetRace) raise("SH_");
    if (tier && tier->gameplayType == GameplayTypes::Penaltykick) raise("AD_");
}

void RaiseMatchEndPromotionEvents(bool won, const TierData& tier) {
    using Ids = VazizoPromoEventIds;
    RaiseMatchPromotionEvents(Ids::EVENT_GENERIC_MATCH_FINISHED, &tier);
    RaiseMatchPromotionEvents(won ? Ids::EVENT_GENERIC_MATCH_WON : Ids::EVENT_GENERIC_MATCH_LOST, &tier);
}

void RaiseLevelUpPromotionEvents(int level) {
    using Ids = VazizoPromoEventIds;
    if (VazizoPromotions* promotions = VazizoPromotions::Instance()) promotions->RequestPromoSystemRestart();
    RaisePromotionEvent(Ids::EVENT_PLAYER_LEVEL_UP);
    RaisePromotionEvent(Ids::EVENT_PLAYER_LEVEL_UP_NUMBER, engine::ToText(level));
    RaisePromotionEvent(level % 2 ? Ids::EVENT_PLAYER_ODD_LEVEL_UP : Ids::EVENT_PLAYER_EVEN_LEVEL_UP);
}
