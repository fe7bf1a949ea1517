#pragma once
// The clubs' kits, a banner for each, side by side.
#include <any>

#include "customization/catalogue/OfficialKitsManager.h"
#include "economy/shop/sections/UIShopSection.h"

class ViewPager;

class UIShopOfficialKitsSection : public UIShopSection {
public:
    engine::Ref<ViewPager> viewPager;  // set by the scene

    static int GetInitalPageIndex(const OfficialKitsManager::ShopList& kits);  // the first that is new or on sale
    void ViewPager_OnDragStarted();
    void ViewPager_OnDragEnded();

    using UIScrollableArea::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& scroller) override;
    bool OnInstantiate(int /*step*/) override { return true; }
    bool OnShow(int step) override;
    void OnHide() override;
    void OnDestroy() override;

private:
    engine::Ref<UIRoyaleScroller> scroller_;
    bool hasKits_ = false;
};
