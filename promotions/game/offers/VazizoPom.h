#pragma once
// Progressive offers.
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "promotions/game/offers/VazizoPomPromo.h"
#include "protocol/forward.h"

class VazizoPom : public engine::Component {
public:
    using Promo = VazizoPomPromo;
    using PromoItem = VazizoPomPromoItem;
    using Promos = engine::OrderedMap<std::string, Promo>;  // by offer id

    static VazizoPom* Instance();

    void Setup(const Promos& pomPromos) { definedPromos = pomPromos; }

    Promos definedPromos;

    bool ExistsActivePromo() const;
    std::string GetActivePromoId() const;
    int GetActivePromoNumCards() const;  // of its prize
    void OnPrizesReceived(const std::vector<vazizo::item_won>& items);
    bool ShouldShowExtraBadgeForPendingRequest() const;

    void OnCreate() override;
    std::string GetActivePromoBagCategory() const;
};
