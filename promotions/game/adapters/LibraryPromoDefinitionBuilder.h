#pragma once
// Describes an offer of the engine to the game.
#include "promotions/engine/interfaces.h"
#include "promotions/game/adapters/LibraryUtils.h"

namespace Brum_PromotionSystem {

struct LibraryPromoDefinitionBuilder {
    // Its actions go on asking the offer for as long as that lives, and are empty after it. No offer gives none.
    static std::shared_ptr<PromoDefinition> BuildDefinition(library::PromotionOffer* offer);
};

}  // namespace Brum_PromotionSystem
