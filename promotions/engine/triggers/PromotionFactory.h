#pragma once
// Makes triggers from the configuration.
#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class IPromotionSystemBase;
class TriggerEventVO;

struct PromotionFactory {
    // Creates a trigger of the type in "triggerType"; nullptr if that is missing or unknown.
    static std::shared_ptr<TriggerEventVO> createTrigger(IPromotionSystemBase* promoSystem, const Value& configuration);
};

}  // namespace tessaron::promotionsystem
