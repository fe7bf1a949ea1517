#pragma once
// A bag in the shop: its price, or how many of them wait to be opened.
#include <memory>
#include <vector>

#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "engine/base/Math.h"

struct BagData;
namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIShopBagItem : public UIShopPurchaseItem {
public:
    // Set by the scene
    engine::Color internalStrokeColorCommon, internalStrokeColorPremium, internalStrokeColorVip;
    engine::Ref<engine::SceneObject> QuantityPanel, oldGFXExtraGO, newGFXExtraGO;
    engine::Ref<engine::Text> tfQuantity, tfProductName, tfProductPrice;
    engine::Ref<engine::UIImage> productCurrencyIcon, productIcon, externalStroke;
    std::vector<engine::Ref<engine::UIImage>> internalStroke;
    engine::Ref<engine::UIImage> buttonImage;
    std::shared_ptr<const engine::Sprite> buySprite, openSprite;

    void Setup(const Product& purchase) override;
    void RefreshBagsQuantitiesBadges();
    void Signal_OnBagRelease();

private:
    std::shared_ptr<BagData> bagData_;
    bool userOwnsThisBag_ = false;
};
