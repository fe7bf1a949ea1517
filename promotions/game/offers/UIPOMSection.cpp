#include "promotions/game/offers/UIPOMSection.h"

#include "app/Translate.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/rewards/UICustomRewardPage.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "promotions/game/bundles/POMBundleContainer.h"
#include "promotions/game/offers/UIPOMItem.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/shell/FooterManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

using namespace engine;

DESCRIBE(UIPOMSection, UIScrollableArea) {
    FIELDS(headerHolder, prizeHolder, itemsHolder, timerGo, claimedGo, divider1, divider2, tfTimer, tfPrizeHint,
           btRedeem, itemPrefab);
    METHODS(Signal_OnRedeemButtonClick);
}

const POMBundleContainer* UIPOMSection::Content() {
    const VazizoPom* offers = VazizoPom::Instance();
    if (!offers || !offers->ExistsActivePromo()) return nullptr;
    const POMBundleContainer* content = VazizoPromotions::Instance()->GetPomPrefab(offers->GetActivePromoId());
    return content && content->IsCompleteFor(offers->GetNumAvailablePromoItems()) ? content : nullptr;
}

void UIPOMSection::OnCreate(const std::any& /*data*/, UIRoyaleScroller& /*scroller*/) {
    const POMBundleContainer& content = *Content();
    divider1->SetColor(content.divider1Color);
    divider2->SetColor(content.divider2Color);
    World::Clone(*content.header, headerHolder);
    World::Clone(*content.prize, prizeHolder)->SetAsFirstSibling();
    for (size_t i = 0; i < content.itemsCotent.size(); ++i) {
        items_.emplace_back(World::Clone(itemPrefab->Owner(), itemsHolder)->Get<UIPOMItem>());
        items_.back()->Setup(static_cast<int>(i), *content.itemsCotent[i], content.itemsUIData[i]);
    }
    VazizoPom::Instance()->RegisterShopPomSection(this);
}

void UIPOMSection::OnDestroy() {
    if (VazizoPom* offers = VazizoPom::Instance()) offers->UnregisterShopPomSection();
}

bool UIPOMSection::OnShow(int /*step*/) {
    Refresh();
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnShopEnter();
    return true;
}

void UIPOMSection::Refresh() {
    const VazizoPom& offers = *VazizoPom::Instance();
    if (!offers.ExistsActivePromo()) return OnPromoDeactivated();
    const float left = VazizoPromotions::Instance()->GetBadgeRemainingTimeForPromo(offers.GetActivePromoId());
    countdown_.Start(left > 0, left);
    countdown_.Refresh(tfTimer);
    Show(timerGo, left > 0);
    for (UIPOMItem* item : items_) item->Refresh();
    Show(btRedeem, offers.IsElegibleForFinalPrize());
    Show(claimedGo, offers.HasBeenUnlocked());
    Show(tfPrizeHint, !offers.IsElegibleForFinalPrize() && !offers.HasBeenUnlocked());
}

void UIPOMSection::OnFrame() {
    if (countdown_.Refresh(tfTimer)) tfTimer->SetText(Translate("offer_expired"));
}

void UIPOMSection::OnPromoDeactivated() {
    countdown_.Start(false, 0);
    tfTimer->SetText(Translate("offer_expired"));
    btRedeem->interactable = false;
    for (UIPOMItem* item : items_) item->Deactivate();
}

void UIPOMSection::OnPurchaseFinished() {
    if (!Owner().IsActive()) return;
    Refresh();
    Owner().Parent()->Broadcast("RefreshBagsQuantitiesBadges");
    if (FooterManager* footer = FooterManager::Instance(); footer && footer->Footer) footer->Footer->UpdateShopButton();
}

void UIPOMSection::Signal_OnRedeemButtonClick() {
    const VazizoPom& offers = *VazizoPom::Instance();
    UIShopScrollerPage* shopPage = shop::FrontPage();
    if (!shopPage || !offers.IsElegibleForFinalPrize() || !Press(Gate::Inputs) || !shop::RequireInternet()) return;
    const UIPage* page = UIManager::Get()->GetPage(offers.GetActivePromoRewardPage());
    UICustomRewardPage* prizePage = page ? page->Get<UICustomRewardPage>() : nullptr;
    if (!prizePage) return VazizoPom::Instance()->ClaimFinalPrize();

    prizePage->pomId = offers.GetActivePromoId();
    prizePage->ParseData(offers.GetActivePromoRewardTableName());
    *UIOpenBagPage::desiredShopSectionOnBack = "Pom";
    shopPage->GoToPageFromSection(offers.GetActivePromoRewardPage());
    prizePage->fromPOM = true;
}
