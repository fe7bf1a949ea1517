#include "promotions/game/packs/PromoTriggerPoint.h"

#include "engine/base/Random.h"

PromoTriggerPoint::PromoTriggerPoint(std::string promoId, std::string pageName, int counterRandomMin,
                                     int counterRandomMax, int probability)
    : promoId_(std::move(promoId)),
      pageName_(std::move(pageName)),
      counterRandomMin_(counterRandomMin),
      counterRandomMax_(counterRandomMax),
      probability_(probability) {
    Reset();
}

void PromoTriggerPoint::Reset() {
    counterRandom_ = engine::Random::Shared().Range(counterRandomMin_, counterRandomMax_ + 1);
}

bool PromoTriggerPoint::OnTrigger(std::string_view page) {
    if (!enabled_ || page != pageName_ || ++counter_ < counterRandom_) return false;
    if (engine::Random::Shared().Range(0, 101) >= probability_) return false;
    counter_ = 0;
    Reset();
    return true;
}
