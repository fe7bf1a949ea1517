#pragma once
#include "promotions/game/types.h"

namespace Brum_PromotionSystem {

// Which promotions have started or ended between two polls, each in the order of its list.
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
