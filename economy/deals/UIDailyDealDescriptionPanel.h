#pragma once
// A special offer in detail, with the button that buys one of it. It stays open while there are more.
#include <memory>
#include <string>
#include <vector>

#include "economy/deals/DailyOffer.h"
#include "engine/scene/Routine.h"
#include "ui/UIWindow.h"

class UIDailyItemDescriptionContainer;
namespace engine {
class Button;
class RectTransform;
class Text;
class UIImage;
}  // namespace engine

class UIDailyDealDescriptionPanel : public UIWindow, public IDealsListener {
public:
    // Set by the scene. It has a layout for one product, for two, and for money alone.
    engine::Ref<engine::Text> tfTitle, tfLeft, tfLeftLabel, tfBuyLabel, tfCost, tfMoreDesc;
    engine::Ref<engine::Text> tfPurchaseRemaining, tfOnlyCurrencyQuantity;
    engine::Ref<engine::UIImage> currencyIcon, onlyCurrencyIcon;
    engine::Ref<engine::Button> btBuy;
    engine::Ref<engine::SceneObject> singleItemGO, doubleItemGO, onlyCurrencyGO;
    engine::Ref<UIDailyItemDescriptionContainer> itemsContainerPrefab;
    engine::Ref<engine::RectTransform> singleItemParent;
    std::vector<engine::Ref<engine::RectTransform>> doubleItemsParents;
    engine::Ref<engine::RectTransform> plusImg, itemsContainerBg;  // between two products; the band that holds them

    using UIWindow::OnShow;
    void OnShow(const std::string& dealId);
    void OnHide() override;
    void RefreshPrices();
    void Signal_OnBuyRelease();
    void SetDescription(const std::string& text);  // below a single product
    void CloseDelayed(float delay) { CloseAfter(delay); }
    void OnDealBought(const std::string& purchaseId);

    void OnDealsChanged() override;
    void OnDealsAreEnding() override;
    void OnDealCardUpdated(const std::string& offerID, const std::shared_ptr<DailyOffer>& offer) override;
    void OnDisable() override { OnHide(); }

private:
    bool BuildLayout();  // false: a product cannot be shown
    void CentreItems() const;
    void ShowStock();
    void ShowOk() const;  // on the buy button, which then closes the panel
    void AnimateBought();
    void CloseUnlessBuying();
    engine::Routine CoinsCollectAnimation(int currencyId);
    engine::Routine MoreDescEnterAnimation();

    std::shared_ptr<DailyOffer> offer_;
    int64_t generation_ = 0;                                                // timestamp of the deals that it belongs to
    std::vector<engine::Ref<UIDailyItemDescriptionContainer>> containers_;  // by item
    bool purchaseWaiting_ = false, justBought_ = false;
    bool closeRequested_ = false;  // the deals ended during a purchase
};
