#pragma once
// Progressive offers.
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "promotions/game/offers/VazizoPomPromo.h"

class VazizoPom : public engine::Component {
public:
    using Promo = VazizoPomPromo;
    using PromoItem = VazizoPomPromoItem;
    using Promos = engine::OrderedMap<std::string, Promo>;  // by offer id

    static VazizoPom* Instance();

    void Setup(const Promos& pomPromos) { definedPromos = pomPromos; }

    Promos definedPromos;

    bool ExistsActivePromo() const;
    bool ShouldShowExtraBadgeForPendingRequest() const;

    void OnCreate() override;
};
