#include "promotions/engine/triggers/PromotionFactory.h"

#include "promotions/engine/config/Utils.h"
#include "promotions/engine/PromoSystemMain.h"
#include "promotions/engine/triggers/NestedTriggers.h"
#include "promotions/engine/triggers/WaitForDeltaTimeTrigger.h"
#include "promotions/engine/triggers/WaitForEventTrigger.h"
#include "promotions/engine/triggers/WaitForMultiTimeTrigger.h"

namespace tessaron::promotionsystem {

std::shared_ptr<TriggerEventVO> PromotionFactory::createTrigger(IPromotionSystemBase* promoSystem,
                                                                const Value& configuration) {
    if (configuration["triggerType"].IsNull()) return nullptr;
    std::string type = Utils::textOf(configuration["triggerType"]);
    if (type == TriggerEventVO::TRIGGER_WaitForDeltaTimeTrigger)
        return PromoVO::Make<WaitForDeltaTimeTrigger>(promoSystem, configuration);
    if (type == TriggerEventVO::TRIGGER_WaitForTimeTrigger)
        return PromoVO::Make<WaitForTimeTrigger>(promoSystem, configuration);
    if (type == TriggerEventVO::TRIGGER_WaitForMultiTimeTrigger)
        return PromoVO::Make<WaitForMultiTimeTrigger>(promoSystem, configuration);
    if (type == TriggerEventVO::TRIGGER_WaitForEventTrigger)
        return PromoVO::Make<WaitForEventTrigger>(promoSystem, configuration);
    if (type == TriggerEventVO::TRIGGER_WaitForNestedTriggersTrigger)
        return PromoVO::Make<WaitForNestedTriggersTrigger>(promoSystem, configuration);
    if (type == TriggerEventVO::TRIGGER_WaitForSequenceNestedTriggersTrigger)
        return PromoVO::Make<WaitForSequencedNestedTriggersTrigger>(promoSystem, configuration);
    PromoSystemMain::warn("Left out a trigger of the unknown type '" + type + "'");
    return nullptr;
}

}  // namespace tessaron::promotionsystem
