#include "promotions/engine/config/PromotionDataAccessManager.h"

namespace tessaron::promotionsystem {

void PromotionDataAccessManager::initWithDelegate(std::shared_ptr<IPromotionDataAccessProtocol> delegate) {
    *delegate_ = std::move(delegate);
}

std::string PromotionDataAccessManager::getGroupForTest(const std::string& testId) {
    return Host() ? Host()->getGroupForTest(testId) : PROMOTION_DATA_ACCESS_DEFAULT;
}

std::string PromotionDataAccessManager::getClientLanguage() {
    return Host() ? Host()->getClientLanguage() : PROMOTION_DATA_ACCESS_DEFAULT;
}

std::string PromotionDataAccessManager::currentPlatformType() {
    return Host() ? Host()->currentPlatformType() : PROMOTION_DATA_ACCESS_DEFAULT;
}

std::string PromotionDataAccessManager::getPropertyType(const std::string& propertyType, const ValueMap* propertyInfo) {
    return Host() ? Host()->getPropertyType(propertyType, propertyInfo) : PROMOTION_DATA_ACCESS_DEFAULT;
}

double PromotionDataAccessManager::getNumberPropertyType(const std::string& propertyType) {
    return Host() ? Host()->getNumberPropertyType(propertyType) : 0;
}

}  // namespace tessaron::promotionsystem
