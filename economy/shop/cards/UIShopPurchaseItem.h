#pragma once
// A card of the shop, and the two plainest of them.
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
    // For sections that deal their cards out: each is hidden first, and enters so many seconds later.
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

// Stands for what only a newer game can show.
class UIShopUpgradeItem : public UIShopPurchaseItem {
public:
    engine::Ref<engine::Text> tfTitle, tfDescription;

    void Setup(const Product& purchase) override;
};
