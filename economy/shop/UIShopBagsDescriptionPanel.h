#pragma once
// Shows which cards a bag is sure to hold, and sells it: as a product of the shop, or as a daily deal.
#include <memory>

#include "economy/deals/DailyOffer.h"
#include "engine/base/Math.h"
#include "ui/UIWindow.h"

class UIBagCardSection;
struct BagData;
struct ProductData;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIShopBagsDescriptionPanel : public UIWindow, public IDealsListener {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfCost, tfYouCanPurchase;
    engine::Ref<UIBagCardSection> premiumCards, vipCards;
    engine::Ref<engine::UIImage> currencyIcon, imgProductIcon;

    using UIWindow::OnShow;
    void OnShow(std::shared_ptr<ProductData> data, bool forDailyDeal);
    void Signal_OnBuyRelease();
    void OnDealsAreEnding() override { Close(); }

    void OnCreate() override;
    void OnDisable() override;

private:
    void ShowCards(const BagData& bag) const;
    void ShowPurchasesLeft();

    std::shared_ptr<ProductData> currentProduct_;
    bool forDailyDeal_ = false;
    engine::Vector2 premiumPosition_, vipPosition_;
};
