#include "promotions/game/PromoStateChangesDetector.h"

#include <algorithm>

#include "promotions/game/PromoDefinition.h"

namespace Brum_PromotionSystem {

static PromoDefinitions Without(const PromoDefinitions& promos, const PromoDefinitions& others) {
    PromoDefinitions rest;
    for (const auto& promo : promos)
        if (!std::ranges::count(others, promo->PromoId(), &PromoDefinition::PromoId)) rest.push_back(promo);
    return rest;
}

PromoStateChangesDetector::PromoStateChangesDetector(const PromoDefinitions& previouslyAlivePromos,
                                                     const PromoDefinitions& currentlyAlivePromos)
    : justBorn_(Without(currentlyAlivePromos, previouslyAlivePromos)),
      justEnded_(Without(previouslyAlivePromos, currentlyAlivePromos)) {}

}  // namespace Brum_PromotionSystem
