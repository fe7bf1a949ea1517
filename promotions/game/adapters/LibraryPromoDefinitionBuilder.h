#pragma once
// Describes an offer of the engine to the game.
#include "promotions/engine/interfaces.h"
#include "promotions/game/adapters/LibraryUtils.h"

namespace Brum_PromotionSystem {

struct LibraryPromoDefinitionBuilder {
    // The definition's actions always read the offer's current values; once the offer is destroyed, they are empty.
    // Returns nullptr without an offer.
    static std::shared_ptr<PromoDefinition> BuildDefinition(library::PromotionOffer* offer);
};

}  // namespace Brum_PromotionSystem
