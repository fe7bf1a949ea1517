#include "economy/shop/sections/UIShopDailyOffersSection.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/deals/DailyDealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/deals/UIDailyDealsOfferItem.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/cards/UIShopBallItem.h"
#include "economy/shop/cards/UIShopFreeCoins.h"
#include "economy/shop/cards/UIShopFreeReward.h"
#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "economy/shop/sections/ShopSectionData.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIShopDailyOffersSection, UIShopSection) {
    FIELDS(tfUpdatingDeals, tfCountDown, ShopDealItemPrefab, FreeCoinItemPrefab, FreeRewardItemPrefab, childContainer,
           descriptionTransform, headerTransform, childCanvasGroup, spacing, mediumOffeserSpacing,
           headerHeightWithPromo, headerHeightWithoutPromo, bigOffersYOffset);
}

constexpr float kSecondsBetweenCards = 0.3f;

static DailyDealsManager& DailyDeals() {
    return *DailyDealsManager::Get();
}

static const std::string& ShopperId() {
    return PlayerData::Instance()->userData.id;
}

static bool ArePromotionsActive() {
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    return badges && badges->NumActivePromotions() > 0;
}

// --- Building

bool UIShopDailyOffersSection::ShouldExist() {
    return ConfigurationManager::Instance()->IsNewShopEnabled();
}

void UIShopDailyOffersSection::OnCreate(const std::any& data, UIRoyaleScroller& /*scroller*/) {
    if (!TakeData(data)) return;
    tfUpdatingDeals->SetText({});
    DailyDeals().Subscribe(this);
    ListenForDesigns();
    isNewOffer_ = DailyDeals().isDealNew(ShopperId());
    EvaluateDealVisibility();

    headerTransform->SetHeight(ArePromotionsActive() ? headerHeightWithPromo : headerHeightWithoutPromo);
    LayOut();
    if (DailyDeals().HaveDealsEnded()) OnDealsAreEnding();  // while the shop was closed
}

void UIShopDailyOffersSection::LayOut() {
    const auto& boxes = DailyDeals().DailyDealsOfferPrefab;
    offerYoffset_ = ShowsSpecialOffers() && !boxes.empty() ? RectTransform::Of(*boxes[0])->SizeDeltaY() : -30;
    SetContentHeight(shop::RectOf(*ShopDealItemPrefab).SizeDeltaY() + headerTransform->Height() +
                     descriptionTransform->Height() + (HasRoomForSpecialOffers() ? offerYoffset_ + spacing.y : 0));
    for (UIShopPurchaseItem* cell : cells_) shop::RectOf(*cell).SetAnchoredY(-(offerYoffset_ + spacing.y));
}

void UIShopDailyOffersSection::EvaluateDealVisibility() {
    shouldKillDeal_ = isNewOffer_ ? shouldKillDeal_ || ArePromotionsActive() : DailyDeals().IsDealKilled(ShopperId());
}

bool UIShopDailyOffersSection::ShowsSpecialOffers() const {
    return DailyDeals().AreSpecialOffersAvailable() && !shouldKillDeal_;
}

template <class Cell>
Cell* UIShopDailyOffersSection::AddCell(const Cell& prefab, int column) {
    const float pitch = shop::RectOf(*ShopDealItemPrefab).SizeDeltaX() + spacing.x;
    Cell* cell =
        shop::Spawn(prefab, *childContainer, {pitch * static_cast<float>(column - 1), -(offerYoffset_ + spacing.y)});
    cells_.push_back(cell);
    cell->Setup(nullptr);
    Show(cell, false);
    return cell;
}

bool UIShopDailyOffersSection::OnInstantiate(int step) {
    if (!myData) return true;
    if (step == 0) freeCoins_ = AddCell(*FreeCoinItemPrefab, step);
    if (step == 1) freeReward_ = AddCell(*FreeRewardItemPrefab, step);
    if (step == 2 && DailyDeals().GetCurrentOfferById(RididizaDailyDealsManager::BallDealId)) {
        ball_ = AddCell(*ShopDealItemPrefab, step);
        ShowBallDeal();
    }
    if (step == 3 && DailyDeals().AreSpecialOffersAvailable()) CreateSpecialOffers(false);
    return step >= 3;
}

void UIShopDailyOffersSection::ShowBallDeal() {
    const auto offer = DailyDeals().GetCurrentOfferById(RididizaDailyDealsManager::BallDealId);
    if (!offer || !ball_) return;
    const auto product =
        shop::CardProduct(offer->FirstProductId(), offer->GetQuantity(), offer->GetPrice(), offer->GetCurrency());
    ball_->SetupDeal(2, product, offer->GetCanBeBought(), product->price, product->currency, false, true);
    ball_->SetForNewDeal(offer->offerData.offerID);
}

// One big offer, or two medium ones.
void UIShopDailyOffersSection::CreateSpecialOffers(bool animateEntrance) {
    shop::DestroyAll(specialOffers_);
    if (shouldKillDeal_) return DailyDeals().SaveCurrentDealsAsKilled(ShopperId());
    if (animateEntrance) {
        DailyDeals().SaveCurrentDealsGenerationTimestamp(ShopperId());
        isNewOffer_ = false;
    }
    for (const auto& offer : DailyDeals().GetSpecialOffers()) {
        if (offer->offerData.OfferType == DailyDealType::SMALL) continue;
        const bool isBig = offer->offerData.OfferType == DailyDealType::BIG;
        const auto& prefab = *DailyDeals().DailyDealsOfferPrefab.at(isBig ? 0 : 1)->Get<UIDailyDealsOfferItem>();
        const float aside = isBig ? 0 : shop::RectOf(prefab).SizeDeltaX() / 2 + mediumOffeserSpacing.x;
        auto* box = shop::Spawn(prefab, *childContainer, {specialOffers_.empty() ? -aside : aside, bigOffersYOffset});
        specialOffers_.push_back(box);
        box->SetupDeal(offer, false, true);
        if (animateEntrance) {
            box->GetReadyForAnimation();
            box->AnimateEntrance(static_cast<float>(specialOffers_.size()) * kSecondsBetweenCards);
        }
        if (isBig) break;
    }
    if (auto* analytics = VazizoAnalyticsEvents::Instance(); analytics && specialOffers_.empty())
        analytics->RemoveSpecialOffersFromPandrelEvent();
}

void UIShopDailyOffersSection::OnRefreshData(const std::any& data) {
    if (!TakeData(data, "Refreshed")) return;
    const std::string& description = myData->sectionDescription;
    if (!description.empty() && description != "none") ShowText(tfSectionDescription, Translate(description));
    for (size_t i = 0; i < std::min(cells_.size(), myData->purchases.size()); ++i)
        cells_[i]->Setup(myData->purchases[i]);
}

void UIShopDailyOffersSection::OnDestroy() {
    shop::DestroyAll(cells_);
    shop::DestroyAll(specialOffers_);
    if (DailyDealsManager* deals = DailyDealsManager::Get()) deals->Unsubscribe(this);
    StopListeningForDesigns();
}

// --- Showing

bool UIShopDailyOffersSection::OnShow(int step) {
    isShown_ = true;
    auto prepare = [this](auto card) {
        Show(card, true);
        isNewOffer_ ? card->GetReadyForAnimation() : card->AssertNoAnimation();
    };
    if (step == 0) std::ranges::for_each(specialOffers_, prepare);
    if (step < std::ssize(cells_)) prepare(cells_[static_cast<size_t>(step)]);
    if (myData && step < 3) return false;  // more cells may still be created
    if (isNewOffer_) DealOut();
    return true;
}

void UIShopDailyOffersSection::DealOut() {
    DailyDeals().SaveCurrentDealsGenerationTimestamp(ShopperId());
    isNewOffer_ = false;
    float delay = 0;
    for (UIDailyDealsOfferItem* box : specialOffers_) box->AnimateEntrance(delay += kSecondsBetweenCards);
    delay = specialOffers_.empty() ? 0 : 0.8f;
    for (UIShopPurchaseItem* cell : cells_) cell->AnimateEntrance(delay += kSecondsBetweenCards);
}

void UIShopDailyOffersSection::OnHide() {
    if (swappingSpecialOffers_.IsRunning()) {
        swappingSpecialOffers_.Stop();
        CreateSpecialOffers(false);
    }
    for (UIShopPurchaseItem* cell : cells_) Show(cell, false);
    for (UIDailyDealsOfferItem* box : specialOffers_) Show(box, false);
    isShown_ = false;
    if (!swappingBall_.IsRunning()) return;
    swappingBall_.Stop();
    ShowBallDeal();
    ball_->AnimateEntrance(0);
}

// Special offers that have ended out of view leave an empty space. It closes once the player sees the section's top:
// further down, that would move what he looks at.
void UIShopDailyOffersSection::OnScroll(float from, float /*to*/) {
    if (from <= 0 && HasRoomForSpecialOffers() && !AreSpecialOfferInstantiated()) LayOut();
}

void UIShopDailyOffersSection::OnFrame() {
    if (!isShown_ || waitingForUpdate_ || !myData) return;
    const float early = *ServerConnection::UseOfflineBackend ? 0 : 4;  // a server replaces its deals a little early
    tfUpdatingDeals->SetText(Translate("shop_deals_subtitle"));
    Show(tfCountDown->Owner().Parent(), true);
    tfCountDown->SetText(UIRoot::SecondsToTimeString(std::max(DailyDeals().GetThisDealRemainingTime() - early, 0.0f)));
}

// --- When the deals change

void UIShopDailyOffersSection::WaitForDeals(const std::string& key) {
    tfUpdatingDeals->SetText(Translate(key));
    Show(tfCountDown->Owner().Parent(), false);
    waitingForUpdate_ = true;
}

void UIShopDailyOffersSection::OnDealsAreEnding() {
    if (!*ServerConnection::UseOfflineBackend) WaitForDeals("new_deals_coming");  // a server needs time to answer
    shop::SetTouchable(childCanvasGroup, false);
    if (ball_) ball_->SetAsExpired();
    UIRoot::Instance()->RemoveInputBlockingPanel();
    ServerConnection::Instance()->RequestShopCardsRefresh();
    ServerConnection::Instance()->RequestDailyDealsUpdate();
}

void UIShopDailyOffersSection::OnDealsChanged() {
    waitingForUpdate_ = false;
    shop::SetTouchable(childCanvasGroup, true);
    isNewOffer_ = DailyDeals().isDealNew(ShopperId());
    if (isNewOffer_) EvaluateDealVisibility();
    if (!isNewOffer_ || !isShown_) {
        if (!swappingBall_.IsRunning()) ShowBallDeal();
        if (isNewOffer_ && HasRoomForSpecialOffers()) CreateSpecialOffers(false);
        return;
    }
    if (ball_) {
        swappingBall_.Stop();
        swappingBall_ = StartRoutine(SwapBall(DailyDeals().AreSpecialOffersAvailable() ? 1.4f : 0.3f));
    }
    if (!ShowsSpecialOffers()) {
        DailyDeals().SaveCurrentDealsGenerationTimestamp(ShopperId());  // so that a second answer swaps nothing
        if (shouldKillDeal_) DailyDeals().SaveCurrentDealsAsKilled(ShopperId());
        isNewOffer_ = false;
    } else if (!HasRoomForSpecialOffers()) {
        WaitForDeals("deals_new_offer_coming");  // there is room for them at the next visit
    }
    if (HasRoomForSpecialOffers() && !swappingSpecialOffers_.IsRunning())
        swappingSpecialOffers_ = StartRoutine(SwapSpecialOffers());
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnShopDealsChanged();
}

Routine UIShopDailyOffersSection::SwapBall(float delay) {
    ball_->AnimateExitWithAnimator();
    co_await Seconds(delay);
    ShowBallDeal();
    ball_->GetReadyForAnimation();
    ball_->AnimateEntrance(0.1f);
}

Routine UIShopDailyOffersSection::SwapSpecialOffers() {
    float longest = 0;
    for (UIDailyDealsOfferItem* box : specialOffers_) longest = std::max(longest, box->AnimateExit());
    co_await Seconds(longest);
    CreateSpecialOffers(true);
    LayOut();
}

void UIShopDailyOffersSection::OnDealCardUpdated(const std::string& offerID, const std::shared_ptr<DailyOffer>& offer) {
    if (offerID != RididizaDailyDealsManager::BallDealId || !ball_) return;
    if (ball_->buyable && !offer->GetCanBeBought()) ball_->SetAsSoldOut();
    ShowBallDeal();
}

// --- Replies that are passed on to the cells

void UIShopDailyOffersSection::OnFreeCoinsResponse() {
    if (freeCoins_) freeCoins_->OnFreeCoinsReceived();
}

void UIShopDailyOffersSection::OnFreeRewardResponse(bool success) {
    if (freeReward_) success ? freeReward_->OnRewardReceived() : freeReward_->SetupStatus();
}

void UIShopDailyOffersSection::OnPackageLoadInRAMEnded(const std::string& /*packageName*/) {
    if (ball_) ball_->UpdateIcon();
}
