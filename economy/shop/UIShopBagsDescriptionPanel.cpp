#include "economy/shop/UIShopBagsDescriptionPanel.h"

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/UIBagCardSection.h"
#include "economy/deals/DailyDealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIShopBagsDescriptionPanel, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfCost, tfYouCanPurchase, premiumCards, vipCards, currencyIcon, imgProductIcon);
    type.Method("OnShow", static_cast<void (Self::*)(std::shared_ptr<ProductData>, bool)>(&Self::OnShow));
    METHODS(Signal_OnBuyRelease);
}

void UIShopBagsDescriptionPanel::OnCreate() {
    premiumPosition_ = shop::RectOf(*premiumCards).AnchoredPosition();
    vipPosition_ = shop::RectOf(*vipCards).AnchoredPosition();
}

void UIShopBagsDescriptionPanel::OnShow(std::shared_ptr<ProductData> data, bool forDailyDeal) {
    const auto bag = data ? ConfigurationManager::Instance()->GetBagInfo(data->productId) : nullptr;
    if (!bag) return Remove();
    currentProduct_ = std::move(data);
    forDailyDeal_ = forDailyDeal;
    const BagCategory category = WithoutPromo(bag->category);
    const std::string kind = Lower(NameOf(category));
    imgProductIcon->SetSprite(UIData::Get()->GetBagSprite(category));
    tfTitle->SetText(Translate("shop_" + kind + (kind.find("vip") != std::string::npos ? "_bag_title" : "_bag")));
    tfDescr->SetText(Translate("bag_shop_desc_" + kind));
    ShowCards(*bag);
    ShowNumber(tfCost, currentProduct_->price);
    shop::ShowCurrency(currencyIcon, currentProduct_->currency);
    Show(currencyIcon, currentProduct_->currency != "matrix");
    Enter();
    Show(tfYouCanPurchase, forDailyDeal);
    if (forDailyDeal) ShowPurchasesLeft();
}

// If there is only one row, it is shown halfway between the positions of the two.
void UIShopBagsDescriptionPanel::ShowCards(const BagData& bag) const {
    const bool hasPremium = bag.premiumCards > 0, hasVip = bag.vipCards > 0;
    const Vector2 middle = (premiumPosition_ + vipPosition_) / 2;
    Show(premiumCards, hasPremium);
    Show(vipCards, hasVip);
    if (hasPremium) premiumCards->Setup(bag, false);
    if (hasVip) vipCards->Setup(bag, true);
    shop::RectOf(*premiumCards).SetAnchoredPosition(hasVip ? premiumPosition_ : middle);
    shop::RectOf(*vipCards).SetAnchoredPosition(hasPremium ? vipPosition_ : middle);
}

void UIShopBagsDescriptionPanel::ShowPurchasesLeft() {
    RididizaDailyDealsManager& deals = *RididizaDailyDealsManager::GetInstance();
    if (const auto deal = deals.GetWaitingDeal()) {
        if (deal->offerData.IsInappPurchase) {
            tfCost->SetText(RezideDoVeda::Instance()->GetPriceText(deal->offerData.InappPurchaseId));
            Show(currencyIcon, false);
        }
        deals.Subscribe(this);
        tfYouCanPurchase->SetText(deal->GetRemaining() == 1 ? ""
                                                            : Translate("n_purchase_remaining", deal->GetRemaining()));
    } else {
        Close();
    }
}

void UIShopBagsDescriptionPanel::Signal_OnBuyRelease() {
    if (!Press(Gate::Valid, "") || !shop::RequireInternet()) return;
    if (UIShopScrollerPage* page = shop::FrontPage()) page->Signal_OnBuyBagRelease(*currentProduct_, forDailyDeal_);
}

void UIShopBagsDescriptionPanel::OnDisable() {
    if (DailyDealsManager* deals = DailyDealsManager::Get()) deals->Unsubscribe(this);
}
