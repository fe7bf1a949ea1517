#pragma once
// Three cards of balls with the time until they change: the top of the shop where there are no daily deals.
#include <any>
#include <string>
#include <vector>

#include "economy/deals/DealsManager.h"
#include "economy/shop/sections/UIShopSection.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Math.h"

class UIShopBallItem;
namespace engine {
class RectTransform;
class Text;
}  // namespace engine

class UIShopDealSection : public UIShopSection, public DealsManager::IListener, public shop::DesignListener {
public:
    static constexpr int DEALS_TO_SHOW = 3;

    // Set by the scene
    engine::Ref<engine::RectTransform> reducedTitleTransform;  // in place of the title, below a progressive offer
    engine::Ref<engine::RectTransform> childContainer;
    engine::Ref<engine::Text> tfSubtitle, tfTimer, tfReducedTitle, tfReducedSubtitle;
    engine::Ref<engine::SceneObject> DealsImageGO;
    engine::Ref<UIShopBallItem> shopBallItemPrefab;
    engine::Vector2 spacing{10, 10};
    int maxCols = 3;

    bool ShouldExist() override;
    using UIScrollableArea::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& scroller) override;
    bool OnInstantiate(int step) override;
    bool OnShow(int step) override;
    void OnHide() override;
    void OnDestroy() override;

    void OnDealsChanged() override;
    void OnDealsAreEnding() override;
    void OnDealCardUpdated(int index, const DealsManager::Card& card) override;
    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;

    void OnFrame() override;

private:
    void ShowCard(int index, const DealsManager::ShopCard& card) const;
    void FadeRow(float alpha) const;  // it takes touches only when it is opaque

    std::vector<engine::Ref<UIShopBallItem>> cells_;
    engine::Vector2 pitch_;
    bool isReduced_ = false, shown_ = false;
};
