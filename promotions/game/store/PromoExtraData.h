#pragma once
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "promotions/game/store/PromoExtraDataInfo.h"

// The game's additional settings for promotions, from the configuration. Promotions without any have the defaults.
class PromoExtraData {
public:
    using Info = PromoExtraDataInfo;
    using Table = engine::OrderedMap<std::string, PromoExtraDataInfo>;  // by promotion id

    void Setup(const Table& data) { infoByPromoId_ = data; }
    bool PromoHasBubble(std::string_view promoId) const { return Of(promoId).hasBubble; }
    bool PromoBlocksTierPromo(std::string_view promoId) const { return Of(promoId).blocksTierPromo; }
    bool IsTimeframePromo(std::string_view promoId) const { return Of(promoId).isTimeframePromo; }
    bool IsPomPromo(std::string_view promoId) const { return Of(promoId).isPomPromo; }

private:
    PromoExtraDataInfo Of(std::string_view promoId) const {
        const PromoExtraDataInfo* info = infoByPromoId_.Find(promoId);
        return info ? *info : PromoExtraDataInfo();
    }
    Table infoByPromoId_;
};
