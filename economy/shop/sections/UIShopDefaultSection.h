#pragma once
// An ordinary section of the shop: its products, three to a row.
#include <any>
#include <vector>

#include "economy/shop/sections/UIShopSection.h"
#include "engine/base/Math.h"
#include "promotions/game/store/StoreChangesManager.h"

class UIShopPurchaseItem;
namespace engine {
class RectTransform;
}

class UIShopDefaultSection : public UIShopSection, public Brum_StoreChanges::StoreChangesManager::StoreChangesListener {
public:
    // Set by the scene
    engine::Ref<engine::RectTransform> childContainer;
    float descriptionExtraHeight = 10;
    engine::Vector2 spacing{10, 10};
    int maxCols = 3;  // only for the height; rows have three

    using UIScrollableArea::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& scroller) override;
    void OnRefreshData(const std::any& data) override;
    bool OnInstantiate(int step) override;
    bool OnShow(int step) override;
    void OnHide() override;
    void OnDestroy() override;
    void OnStoreChangesRefresh() override { SetupItems(); }
    void SetupSectionDescription(bool evaluateExtraHeight);

private:
    void SetupItems() const;

    engine::Ref<UIShopPurchaseItem> itemPrefab_;
    std::vector<engine::Ref<UIShopPurchaseItem>> items_;
    engine::Vector2 elementSize_;
};
