#include "economy/shop/sections/UIShopOfficialKitsSection.h"

#include "app/PlayerData.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/scene/Type.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/scrollers/ViewPager.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIShopOfficialKitsSection, UIShopSection) {
    FIELDS(viewPager);
}

void UIShopOfficialKitsSection::OnCreate(const std::any& data, UIRoyaleScroller& scroller) {
    constexpr float kPagerHeight = 350;
    scroller_ = &scroller;
    if (!TakeData(data)) return;
    const auto kits = OfficialKitsManager::Get()->GetOfficialKitsListByCountryCode(
        PlayerData::Instance()->userData.country_code, true);
    hasKits_ = !kits.empty();
    Show(titleTransform, hasKits_);
    Show(footerTransform, hasKits_);
    Show(viewPager, false);
    if (!hasKits_) return shop::RectOf(*this).SetHeight(0);

    std::vector<std::any> pages;
    for (const auto& entry : kits) std::visit([&](const auto& page) { pages.emplace_back(page); }, entry);
    viewPager->Setup(std::move(pages), GetInitalPageIndex(kits), false, 5);
    viewPager->OnDragStarted.Add(this, &UIShopOfficialKitsSection::ViewPager_OnDragStarted);
    viewPager->OnDragEnded.Add(this, &UIShopOfficialKitsSection::ViewPager_OnDragEnded);
    SetContentHeight(kPagerHeight);
}

int UIShopOfficialKitsSection::GetInitalPageIndex(const OfficialKitsManager::ShopList& kits) {
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    const auto* offers = VazizoStoreChanges::Instance();
    for (size_t i = 0; i < kits.size(); ++i) {
        const auto* kit = std::get_if<OfficialKitsManager::Kit>(&kits[i]);
        if (!kit) continue;
        const bool isAnnounced = badges && badges->IsBubbleNewKitVisible() && badges->NewOfficialKitId() == (*kit)->id;
        if (isAnnounced || (offers && offers->PriceOfferIsActiveForKit(**kit))) return static_cast<int>(i);
    }
    return 0;
}

void UIShopOfficialKitsSection::ViewPager_OnDragStarted() {
    scroller_->SetCanScroll(false);
}

void UIShopOfficialKitsSection::ViewPager_OnDragEnded() {
    scroller_->SetCanScroll(true);
}

bool UIShopOfficialKitsSection::OnShow(int step) {
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance(); badges && step == 0) badges->OnShopEnter();
    Show(viewPager, hasKits_);
    return true;
}

void UIShopOfficialKitsSection::OnHide() {
    Show(viewPager, false);
}

void UIShopOfficialKitsSection::OnDestroy() {
    if (viewPager) viewPager->Destroy();
    if (OfficialKitsManager* kits = OfficialKitsManager::Get()) kits->FreeAllOfficialKitBannersRAM();
    if (scroller_) scroller_->SetCanScroll(true);
}
