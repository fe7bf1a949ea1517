#pragma once
#include <string>

namespace engine {
class SceneObject;
}

namespace Brum_PromotionSystem {

// Builds and removes the objects of one system's promotions, before the manager is notified.
class PromoBundlesInstantiation {
public:
    virtual ~PromoBundlesInstantiation() = default;
    virtual void Reset() = 0;
    virtual void OnPromoActivated(const std::string& promoSystemId, const std::string& promoId,
                                  const std::string& bundleId, engine::SceneObject* data) = 0;  // nullptr: no bundle
    virtual void OnPromoDeactivated(const std::string& promoSystemId, const std::string& promoId) = 0;
};

}  // namespace Brum_PromotionSystem
