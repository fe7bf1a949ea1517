#pragma once
#include "promotions/game/types.h"

namespace Brum_PromotionSystem {

// Finds the promotions that have started or ended between two polls. The order of the given lists is kept.
class PromoStateChangesDetector {
public:
    PromoStateChangesDetector(const PromoDefinitions& previouslyAlivePromos,
                              const PromoDefinitions& currentlyAlivePromos);

    const PromoDefinitions& GetJustBorn() const { return justBorn_; }
    const PromoDefinitions& GetJustEnded() const { return justEnded_; }

private:
    PromoDefinitions justBorn_, justEnded_;
};

}  // namespace Brum_PromotionSystem
