#pragma once
#include "engine/base/Json.h"
#include "promotions/game/types.h"

namespace Brum_PromotionSystem {

class PromoAbTestData;

// Answers a promotion system's questions about the player and the device.
class PromoDataAccess {
public:
    virtual ~PromoDataAccess() = default;
    virtual void SetAbTestData(std::shared_ptr<PromoAbTestData> abTestData) = 0;
    virtual std::string GetClientLanguage() = 0;
    virtual std::string GetCurrentPlatform() = 0;
    virtual std::string GetStringProperty(const std::string& propertyType) = 0;
    virtual std::string GetStringProperty(const std::string& propertyType, const engine::JsonObject& propertyInfo) = 0;
    virtual double GetNumberProperty(const std::string& propertyType) = 0;
    virtual std::string GetGroupForAbTest(const std::string& testId) = 0;
    virtual TextMap GetPromoAbTestEventsFromConfiguration() = 0;  // test id: event name
    virtual bool PlayerOwnsProduct(const std::string& product) = 0;
};

}  // namespace Brum_PromotionSystem
