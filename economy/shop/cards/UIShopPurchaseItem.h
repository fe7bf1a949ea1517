#pragma once
// Base of the shop's cards, and the two simplest ones.
#include <memory>

#include "engine/scene/Component.h"

struct ProductData;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIShopPurchaseItem : public engine::Component {
public:
    using Product = std::shared_ptr<ProductData>;

    Product currentData;

    virtual void Setup(const Product& purchase) = 0;
    // For sections that show their cards one by one: GetReadyForAnimation hides a card, AnimateEntrance shows it later.
    virtual void AnimateEntrance(float /*delay*/) {}
    virtual void GetReadyForAnimation() {}
    virtual void AssertNoAnimation() {}
};

// Any product, by its id.
class UIShopDefaultItem : public UIShopPurchaseItem {
public:
    engine::Ref<engine::Text> tfProductName, tfProductPrice;
    engine::Ref<engine::UIImage> productCurrencyIcon;

    void Setup(const Product& purchase) override;
};

// Placeholder for a product that needs a newer version of the game.
class UIShopUpgradeItem : public UIShopPurchaseItem {
public:
    engine::Ref<engine::Text> tfTitle, tfDescription;

    void Setup(const Product& purchase) override;
};
