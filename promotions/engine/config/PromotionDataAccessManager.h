#pragma once
#include "engine/scene/PerRun.h"
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

// Passes the questions of all promotion systems on to the host; without one the answers are "default" and 0.
class PromotionDataAccessManager {
public:
    static constexpr const char* PROMOTION_DATA_ACCESS_DEFAULT = "default";

    static void initWithDelegate(std::shared_ptr<IPromotionDataAccessProtocol> delegate);
    static std::string getGroupForTest(const std::string& testId);
    static std::string getClientLanguage();
    static std::string currentPlatformType();
    static std::string getPropertyType(const std::string& propertyType, const ValueMap* propertyInfo);
    static double getNumberPropertyType(const std::string& propertyType);

private:
    static IPromotionDataAccessProtocol* Host() { return delegate_->get(); }

    static inline engine::PerRun<std::shared_ptr<IPromotionDataAccessProtocol>> delegate_;
};

}  // namespace tessaron::promotionsystem
