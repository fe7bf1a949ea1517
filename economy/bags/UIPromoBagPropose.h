#pragma once
// Offers one more bag, at a discount unless a price test excludes it. Open it with UIRoot::ShowPromoBagProposePanel.
#include <memory>

#include "economy/types.h"
#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

struct ProductData;
namespace engine {
class RectTransform;
class Text;
class UIImage;
}  // namespace engine

class UIPromoBagPropose : public UIWindow {
public:
    static inline engine::PerRun<BagCategory> bagCategory;  // what the next OnShow offers
    static void Setup(BagCategory category) { *bagCategory = category; }

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDiscount, tfPreviousPrice, tfPrice, tfBuy;
    engine::Ref<engine::UIImage> previousCashIcon, previousGoldIcon, cashIcon, goldIcon, iconProduct;  // gold: coins
    engine::Ref<engine::RectTransform> lineRectTransform, priceRootRectTransform;
    engine::Ref<engine::SceneObject> discountRoot, buyBtn, closeBtn;
    float rowWidthMult = 15, minRowWidth = 20, maxRowWidth = 200;  // of the line through the old price

    void OnShow() override;
    void Signal_OnBuyRelease();
    void Signal_OnCloseRelease() override;
    void ClosePopupInternal(bool instant);

private:
    std::string PurchaseId() const;
    void ShowDiscount(bool costsCash) const;

    bool withDiscount_ = true;
    std::shared_ptr<ProductData> productData_;
};
