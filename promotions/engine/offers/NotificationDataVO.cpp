#include "promotions/engine/offers/NotificationDataVO.h"

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/triggers/TimeValues.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kModelPackage, NotificationDataVO, PromoVO, deltaTime, time, text);

bool NotificationDataVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    for (std::string kind : {"beforeBeginNotification", "activeNotification", "beforeEndNotification"}) {
        if (fieldName == kind + "Time") {
            time = Make<TimeVO>(promoSystem_, fieldValue);
            time->resolve();
            deltaTime = time->toMiliseconds();
            return true;
        }
        if (fieldName == kind + "Text") {
            WritePlain(text, fieldValue);
            return true;
        }
    }
    return false;
}

}  // namespace tessaron::promotionsystem
