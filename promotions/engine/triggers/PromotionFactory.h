#pragma once
// Makes triggers from the configuration.
#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class IPromotionSystemBase;
class TriggerEventVO;

struct PromotionFactory {
    // Of the kind that "triggerType" names; none when it names none.
    static std::shared_ptr<TriggerEventVO> createTrigger(IPromotionSystemBase* promoSystem, const Value& configuration);
};

}  // namespace tessaron::promotionsystem
