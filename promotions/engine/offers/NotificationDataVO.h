#pragma once
#include "promotions/engine/config/PromoVO.h"

namespace tessaron::promotionsystem {

class TimeVO;

// A local notification of an offer.
class NotificationDataVO : public PromoVO {
public:
    int64_t deltaTime = -1;  // milliseconds before or after the event that it announces; -1: none
    std::shared_ptr<TimeVO> time;
    std::string text;  // a text key

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

}  // namespace tessaron::promotionsystem
