#pragma once
// Shows how many purchases a button of an offer has left, and hides the button at its limit.
#include <string>

#include "engine/scene/Component.h"
#include "promotions/game/store/PromoPurchaseLimit.h"

namespace engine {
class Text;
}

class UIPromoLimitText : public engine::Component, public PromoPurchaseLimit::PromoPurchaseProgressListener {
public:
    // Set by the scene
    int actionIndex = 0;
    engine::Ref<engine::Text> tfRemaining;
    engine::Ref<engine::SceneObject> whileOnSale;

    void Setup(const std::string& promoId);
    void OnPromoPurchaseProgress(const std::string& promoId, int index) override;

private:
    std::string promoId_;
};
