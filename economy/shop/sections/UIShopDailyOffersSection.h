#pragma once
// The top of the shop: free coins, a video's prize and the daily ball in one row, and special offers above them.
#include <any>
#include <memory>
#include <string>
#include <vector>

#include "economy/deals/DailyOffer.h"
#include "economy/shop/sections/UIShopSection.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Math.h"
#include "engine/scene/Routine.h"

class UIDailyDealsOfferItem;
class UIShopBallItem;
class UIShopFreeCoins;
class UIShopFreeReward;
class UIShopPurchaseItem;
namespace engine {
class CanvasGroup;
class RectTransform;
class Text;
}  // namespace engine

class UIShopDailyOffersSection : public UIShopSection, public IDealsListener, public shop::DesignListener {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfUpdatingDeals, tfCountDown;
    engine::Ref<UIShopBallItem> ShopDealItemPrefab;
    engine::Ref<UIShopFreeCoins> FreeCoinItemPrefab;
    engine::Ref<UIShopFreeReward> FreeRewardItemPrefab;
    engine::Ref<engine::RectTransform> childContainer, descriptionTransform, headerTransform;
    engine::Ref<engine::CanvasGroup> childCanvasGroup;
    engine::Vector2 spacing{14, 45}, mediumOffeserSpacing{6, 0};
    float headerHeightWithPromo = 20, headerHeightWithoutPromo = 20;
    float bigOffersYOffset = -15;

    void OnFreeCoinsResponse();
    void OnFreeRewardResponse(bool success);
    void FreeRewardItemUpdate() { OnFreeRewardResponse(false); }
    bool AreSpecialOfferInstantiated() const { return !specialOffers_.empty(); }

    bool ShouldExist() override;
    using UIScrollableArea::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& scroller) override;
    void OnRefreshData(const std::any& data) override;
    bool OnInstantiate(int step) override;
    bool OnShow(int step) override;
    void OnHide() override;
    void OnScroll(float from, float to) override;
    void OnDestroy() override;

    void OnDealsChanged() override;
    void OnDealsAreEnding() override;
    void OnDealCardUpdated(const std::string& offerID, const std::shared_ptr<DailyOffer>& offer) override;
    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;

    void OnFrame() override;

private:
    void LayOut();
    void EvaluateDealVisibility();
    bool ShowsSpecialOffers() const;
    bool HasRoomForSpecialOffers() const { return offerYoffset_ > 0; }  // from the last layout
    template <class Cell>
    Cell* AddCell(const Cell& prefab, int column);
    void ShowBallDeal();
    void CreateSpecialOffers(bool animateEntrance);
    void DealOut();
    void WaitForDeals(const std::string& key);
    engine::Routine SwapBall(float delay);
    engine::Routine SwapSpecialOffers();

    std::vector<engine::Ref<UIShopPurchaseItem>> cells_;  // these three
    engine::Ref<UIShopFreeCoins> freeCoins_;
    engine::Ref<UIShopFreeReward> freeReward_;
    engine::Ref<UIShopBallItem> ball_;
    std::vector<engine::Ref<UIDailyDealsOfferItem>> specialOffers_;
    float offerYoffset_ = 0;  // height of the room for them; negative: none
    engine::RoutineHandle swappingBall_, swappingSpecialOffers_;
    bool isShown_ = false, waitingForUpdate_ = false;
    bool isNewOffer_ = false;      // the player hasn't seen these deals
    bool shouldKillDeal_ = false;  // promotions take the place of their special offers
};
