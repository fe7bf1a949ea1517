#include "economy/shop/sections/UIShopDealSection.h"

#include <algorithm>

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/cards/UIShopBallItem.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIShopDealSection, UIShopSection) {
    FIELDS(reducedTitleTransform, childContainer, tfSubtitle, tfTimer, tfReducedTitle, tfReducedSubtitle, DealsImageGO,
           shopBallItemPrefab, spacing, maxCols);
}

static std::shared_ptr<ProductData> ProductOfCard(const DealsManager::ShopCard& card) {
    return shop::CardProduct(card.GetProductId(), card.GetQuantity(), card.GetPrice(), card.GetCurrency());
}

bool UIShopDealSection::ShouldExist() {
    return !ConfigurationManager::Instance()->IsNewShopEnabled();
}

void UIShopDealSection::OnCreate(const std::any& data, UIRoyaleScroller& /*scroller*/) {
    if (!TakeData(data)) return;
    const VazizoPom* progressive = VazizoPom::Instance();
    isReduced_ = progressive && progressive->ExistsActivePromo() &&
                 VazizoPromotions::Instance()->GetBadgeRemainingTimeForPromo(progressive->GetActivePromoId()) > 0;
    Show(titleTransform, !isReduced_);
    Show(reducedTitleTransform, isReduced_);
    const float header = (isReduced_ ? reducedTitleTransform : titleTransform)->Height();
    childContainer->SetAnchoredY(-header);
    (isReduced_ ? tfReducedTitle : tfSectionName)->SetKey("shop_category_deals");
    (isReduced_ ? tfReducedSubtitle : tfSubtitle)->SetText(Translate("shop_deals_subtitle"));
    FadeRow(1);

    pitch_ = shop::RectOf(*shopBallItemPrefab).SizeDelta() + spacing;
    const int rows = (DEALS_TO_SHOW + maxCols - 1) / maxCols;
    shop::RectOf(*this).SetHeight(header + pitch_.y * static_cast<float>(rows) + footerTransform->Height());
    DealsManager& deals = *DealsManager::Get();
    deals.Subscribe(this);
    ListenForDesigns();
    if (deals.GetThisDealNumberOfCards() == 0 || deals.GetThisDealRemainingTime() <= 0) OnDealsAreEnding();
}

bool UIShopDealSection::OnInstantiate(int step) {
    if (!myData) return true;
    const int x = ToInt(pitch_.x) * (step % 3 - 1), y = ToInt(pitch_.y) * (step / 3);
    cells_.push_back(
        shop::Spawn(*shopBallItemPrefab, *childContainer, {static_cast<float>(x), static_cast<float>(-y)}));
    Show(cells_.back(), false);
    if (const auto card = DealsManager::Get()->GetThisDealCard(step)) ShowCard(step, *card);
    return step >= DEALS_TO_SHOW - 1;
}

void UIShopDealSection::ShowCard(int index, const DealsManager::ShopCard& card) const {
    cells_[static_cast<size_t>(index)]->SetupDeal(index, ProductOfCard(card), card.GetCanBeBought(), card.GetPrice(),
                                                  card.GetCurrency(), false, true);
}

bool UIShopDealSection::OnShow(int step) {
    if (step == 0) {
        Show(DealsImageGO, !isReduced_);
        shown_ = true;
        return false;
    }
    if (step > std::ssize(cells_)) return true;
    if (step <= DealsManager::Get()->GetThisDealNumberOfCards()) {
        UIShopBallItem* cell = cells_[static_cast<size_t>(step - 1)];
        Show(cell, true);
        cell->Idle();
    }
    return false;
}

void UIShopDealSection::OnHide() {
    Show(DealsImageGO, false);
    shown_ = false;
    for (UIShopBallItem* cell : cells_) Show(cell, false);
}

void UIShopDealSection::OnDestroy() {
    if (DealsManager* deals = DealsManager::Get()) deals->Unsubscribe(this);
    StopListeningForDesigns();
    shop::DestroyAll(cells_);
}

void UIShopDealSection::OnFrame() {
    constexpr float kFadeSeconds = 5;
    if (!shown_) return;
    const float left = DealsManager::Get()->GetThisDealRemainingTime();
    const std::string time =
        UIRoot::SecondsToTimeString(std::max(*ServerConnection::UseOfflineBackend ? left : left - 4, 0.0f));
    if (isReduced_)
        tfReducedSubtitle->SetText(Translate("shop_deals_subtitle") + " " + time);
    else
        tfTimer->SetText(time);
    if (left < kFadeSeconds) FadeRow(left / kFadeSeconds);
}

void UIShopDealSection::FadeRow(float alpha) const {
    CanvasGroup* row = childContainer->Get<CanvasGroup>();
    shop::SetTouchable(row, alpha >= 1);
    if (row) row->SetAlpha(alpha);
}

void UIShopDealSection::OnDealsAreEnding() {
    ServerConnection::Instance()->RequestShopCardsRefresh();
}

void UIShopDealSection::OnDealsChanged() {
    for (int i = 0; i < std::min(static_cast<int>(cells_.size()), DealsManager::Get()->GetThisDealNumberOfCards());
         ++i) {
        const auto card = DealsManager::Get()->GetThisDealCard(i);
        UIShopBallItem* cell = cells_[static_cast<size_t>(i)];
        Show(cell, shown_);
        if (!cell->IsSameObj(BallsManager::Get()->GetBall(card->GetProductId()))) cell->AnimateEntranceWithAnimator();
        ShowCard(i, *card);
    }
    FadeRow(1);
}

void UIShopDealSection::OnDealCardUpdated(int index, const DealsManager::Card& card) {
    if (index >= std::ssize(cells_)) return;
    cells_[static_cast<size_t>(index)]->UpdateDeal(index, ProductOfCard(*card), card->GetCanBeBought(),
                                                   card->GetPrice(), card->GetCurrency());
}

void UIShopDealSection::OnPackageLoadInRAMEnded(const std::string& /*packageName*/) {
    for (UIShopBallItem* cell : cells_) cell->UpdateIcon();
}
