#include "promotions/game/offers/OfflinePromoConfig.h"

#include "net/ServerConnection.h"

static OfflinePromoConfig::Entry LocalTierPack(const char* id, const char* product, const char* package) {
    return {.PromoId = id,
            .ProductId = product,
            .BundleFileName = package,
            .TitleLocaleKey = std::string(product) + "_title",
            .Activation = OfflinePromoConfig::ActivationMode::TierCelebration,
            .PopUpActionDeactivatesOffer = true,
            .BadgeDurationHours = 48,
            .MinUserLevelExclusive = 3};
}

std::span<const OfflinePromoConfig::Entry> OfflinePromoConfig::Promos() {
    static const Entry table[] = {{.PromoId = "STARTERPACK",
                                   .ProductId = "promo_pack_0",
                                   .BundleFileName = "starterpack",
                                   .TitleLocaleKey = "promo_starter_pack_title",
                                   .Activation = ActivationMode::MatchWonCount,
                                   .ActivateOnMatchWinCounts = {3, 4, 7, 8, 9, 10},
                                   .MaxActivations = 1,
                                   .PopUpActionKillsOffer = true,
                                   .BadgeDurationHours = 48},
                                  LocalTierPack("TIER_PACK_1_LOW", "promo_pack_1", "tierpack1low"),
                                  LocalTierPack("TIER_PACK_1_HIGH", "promo_pack_2", "tierpack1high")};
    return table;
}

bool OfflinePromoConfig::IsEnabled() {
    return *ServerConnection::UseOfflineBackend;
}

const OfflinePromoConfig::Entry* OfflinePromoConfig::FindByPromoId(std::string_view promoId) {
    for (const Entry& entry : Promos())
        if (entry.PromoId == promoId) return &entry;
    return nullptr;
}
