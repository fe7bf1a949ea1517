#pragma once
// A special offer in the shop, as a big or a medium box.
#include <memory>
#include <string>
#include <vector>

#include "economy/deals/DailyOffer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

class UIDailyDealsItem;
class UIinApp;
namespace engine {
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UIDailyDealsOfferItem : public engine::Component, public IDealsListener {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene. It has a layout for one product, and may have one for several.
    engine::Ref<engine::Text> tfTitle, tfDescription, tfSoldOut;
    engine::Ref<engine::Text> tfProductPrice, tfProductPriceDiscounted;  // the second is the former price
    engine::Ref<engine::Text> tfProductPriceMultiple, tfProductPriceDiscountedMultiple;
    engine::Ref<engine::UIImage> productCurrencyIcon, productCurrencyIconDiscounted;
    engine::Ref<engine::UIImage> productCurrencyIconMultiple, productCurrencyIconDiscountedMultiple;
    Object soldOutPanel, singleContainerGO, multipleContainerGO, itemContainer;
    Object softPriceSingle, softPriceDouble;
    engine::Ref<UIinApp> inAppSingle, inAppDouble;  // shown instead of the soft prices if the store sells the offer
    std::vector<Object> itemContainers, plusText;
    engine::Ref<engine::ClipPlayer> animation, soldOutPanelAnim;

    void SetupDeal(const std::shared_ptr<DailyOffer>& offer, bool usePrevValue, bool updateBuyableGfx);
    void RefreshPrices() { ShowPrice(!singleContainerGO->IsActiveSelf()); }
    void Signal_OnBuyRelease();
    void OnConfirmationPopupClosed(bool bought);

    void GetReadyForAnimation();
    void AssertNoAnimation();
    void AnimateEntrance(float delay);
    float AnimateExit();  // seconds

    void OnDealsAreEnding() override { Cover("offer_expired"); }
    void OnDealCardUpdated(const std::string& offerID, const std::shared_ptr<DailyOffer>& offer) override;
    void OnEnd() override;

private:
    void ShowTexts() const;
    void ShowPrice(bool ofSeveral) const;
    void ShowItems(bool several);
    void AddView(const OfferItemData& item, const engine::SceneObject& parent);
    void Cover(const std::string& key) const;

    std::shared_ptr<DailyOffer> offer_;
    std::vector<engine::Ref<UIDailyDealsItem>> views_;  // by item; nullptr for a product of no known kind
    bool buyable_ = false, hasSoldOut_ = false;
};
