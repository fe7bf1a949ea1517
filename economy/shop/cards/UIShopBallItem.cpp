#include "economy/shop/cards/UIShopBallItem.h"

#include <algorithm>
#include <utility>

#include "app/Translate.h"
#include "core/TimeManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "economy/balls/UIBallCategoryData.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIShopBallItem, UIShopPurchaseItem) {
    FIELDS(tfProductName, tfProductPrice, tfNew, tfBallExp, tfLevel, tfSoldOut, equippedText, productCurrencyIcon,
           ballBackgroundIcon, ballIcon, barExpIcon, expCircle, soldOutPanel, equippedGO, statusGO, newGO,
           oldGFXExtraGO, newGFXExtraGO, anim, soldOutPanelAnim, starParticle, ballBGs, isPromoDailyDeal);
    METHODS(Signal_OnBuyRelease);
}

void UIShopBallItem::SetupDeal(int dealIdx, const Product& purchase, bool canBeBought, int price,
                               const std::string& currency, bool usePrevValue, bool updateBuyableGfx) {
    StopAllRoutines();
    shop::SkipEntrance(anim);  // a stopped routine may have been about to play it
    newDealId_.clear();
    currentData = purchase;
    dealIdx_ = dealIdx;
    buyable = canBeBought;
    ball_ = BallsManager::Get()->GetBall(purchase->productId);
    ShowBall(usePrevValue);
    if (updateBuyableGfx) UpdateBuyableGfx(buyable);
    if (isPromoDailyDeal) return;
    const BallCategory category = ball_->BallData->category;
    ShowNumber(tfProductPrice, price);
    shop::ShowCurrency(productCurrencyIcon, currency == "coins" ? "coins" : "cash");
    Show(starParticle, category != BallCategory::common && !soldOutPanel->IsActiveSelf());
}

void UIShopBallItem::Setup(const std::shared_ptr<BallObj>& ball, bool usePrevValue, bool updateBuyableGfx) {
    ball_ = ball;
    ShowBall(usePrevValue);
    tfLevel->SetOutlineColor(UIData::Get()->GetBallCategoryData(ball->BallData->category).expOutlineColor);
    if (updateBuyableGfx) UpdateBuyableGfx(buyable);
}

void UIShopBallItem::ShowBall(bool usePrevValue) {
    const UIBallCategoryData& look = UIData::Get()->GetBallCategoryData(ball_->BallData->category);
    const bool isNew = !ball_->IsOwned();
    tfProductName->SetText(ball_->BallData->BallName());
    ballBackgroundIcon->SetSprite(ballBGs.at(static_cast<size_t>(ball_->BallData->category)));
    ballIcon->SetSprite(ball_->GetBallIconForUi());
    iconReady_ = ball_->IsBallIconAvailable();
    Show(newGO, isNew);
    tfNew->SetText(Upper(Translate("label_new")));
    tfNew->SetOutlineColor(look.expOutlineColor);
    Show(statusGO, !isNew);

    const int held = std::max(ball_->getQuantity(usePrevValue), 0), needed = ball_->getQuantityForTheNextLevel(isNew);
    tfBallExp->SetText(IsAtMaxLevel() ? Translate("stats_max") : Str(held, "/", needed));
    ShowNumber(tfLevel, ball_->Level);
    barExpIcon->SetColor(look.barsColor);
    expCircle->SetColor(look.barsColor);
    FillBar(needed > 0 ? static_cast<float>(held) / static_cast<float>(needed) : 1, held >= needed);

    Show(equippedGO, ball_ == BallsManager::Get()->CurrentBall);
    ShowText(equippedText, Translate("ball_equipped"));
    shop::ShowLook(oldGFXExtraGO, newGFXExtraGO);
}

void UIShopBallItem::FillBar(float share, bool isFull) const {
    constexpr Color kFull{0.41568628f, 0.9098039f, 0.3764706f, 1};
    barExpIcon->Owner().SetLocalScale({Clamp01(share), 1, 1});
    if (!isFull) return;
    barExpIcon->SetColor(kFull);
    expCircle->SetColor(kFull);
}

bool UIShopBallItem::IsAtMaxLevel() const {
    return ball_->Level >= ball_->BallData->MaxLevel();
}

void UIShopBallItem::UpdateIcon() {
    if (iconReady_ || !ball_ || !ball_->IsBallIconAvailable()) return;
    ballIcon->SetSprite(ball_->GetBallIconForUi());
    iconReady_ = true;
}

void UIShopBallItem::UpdateBuyableGfx(bool canBeBought) {
    if (IsAtMaxLevel()) FillBar(1, true);
    if (isPromoDailyDeal) return;
    const bool isSoldOut = IsAtMaxLevel() || !canBeBought;
    Show(soldOutPanel, isSoldOut);
    shop::SetTouchable(Get<CanvasGroup>(), !isSoldOut);
    if (!isSoldOut) return;
    tfSoldOut->SetKey("sold_out");
    Show(starParticle, false);
}

void UIShopBallItem::Cover(const std::string& key) const {
    Show(soldOutPanel, true);
    if (soldOutPanelAnim) soldOutPanelAnim->Play();
    tfSoldOut->SetKey(key);
}

void UIShopBallItem::Signal_OnBuyRelease() {
    if (!ball_ || !Press()) return;
    if (newDealId_.empty())
        UIRoot::Instance()->ShowShopBallsDescriptionPanel(dealIdx_);
    else
        UIRoot::Instance()->ShowShopBallsDescriptionPanelForNewDeal(newDealId_);
}

// --- After a purchase

void UIShopBallItem::UpdateDeal(int dealIdx, const Product& purchase, bool canBeBought, int price,
                                const std::string& currency) {
    soldOutIsDue_ |= buyable && !canBeBought;
    const bool counts = Owner().IsActive();
    SetupDeal(dealIdx, purchase, canBeBought, price, currency, counts, !counts);
    if (counts) StartRoutine(CountCardsUp());
}

static void BounceHolderOf(const Component& part) {
    if (ClipPlayer* player = part.Owner().GetAbove<ClipPlayer>()) {
        player->Rewind();
        player->Play();
    }
}

Routine UIShopBallItem::CountCardsUp() {
    constexpr float kStep = 0.42f, kGrowth = 0.12f, kTextChange = 0.05f;  // seconds of each card
    const int first = std::max(ball_->getQuantity(true), 0), needed = std::max(ball_->getQuantityForTheNextLevel(), 1);
    const int last = IsAtMaxLevel() ? first : std::max(ball_->getQuantity(false), 0);
    if (IsAtMaxLevel()) FillBar(1, true);
    tfBallExp->SetColor(Color::White());
    tfLevel->SetColor(Color::White());
    for (int card = first + 1; card <= last; ++card) {
        BounceHolderOf(*tfBallExp);
        if (card >= needed) BounceHolderOf(*barExpIcon);
        for (float time = 0; time <= kStep; time += TimeManager::deltaTime()) {
            const float cards = static_cast<float>(card - 1) + Clamp01(time / kGrowth);
            FillBar(cards / static_cast<float>(needed), time >= kTextChange && card >= needed);
            if (time >= kTextChange) tfBallExp->SetText(Str(card, "/", needed));
            co_await NextFrame();
        }
    }
    ShowNumber(tfLevel, ball_->Level);
    if (std::exchange(soldOutIsDue_, false)) UpdateBuyableGfx(buyable);
}

// --- Entrance and exit

void UIShopBallItem::PlayState(std::string_view state) const {
    if (Animator* animator = Get<Animator>()) animator->Play(state);
}

void UIShopBallItem::Reappear() const {
    CanvasGroup* group = Get<CanvasGroup>();
    shop::SetTouchable(group, !soldOutPanel || !soldOutPanel->IsActiveSelf());
    if (group) group->SetAlpha(1);
}

void UIShopBallItem::AnimateEntrance(float delay) {
    Reappear();
    Idle();
    waitingForUpdate_ = false;
    if (Owner().IsActive()) StartRoutine(shop::PlayEntrance(anim, delay));
}

void UIShopBallItem::GetReadyForAnimation() {
    shop::HideForEntrance(anim);
}

void UIShopBallItem::AssertNoAnimation() {
    if (!waitingForUpdate_) Reappear();
    shop::SkipEntrance(anim);
}

void UIShopBallItem::AnimateEntranceWithAnimator() {
    shop::SetTouchable(Get<CanvasGroup>(), true);
    PlayState("ShopBallItemAppear");
}

void UIShopBallItem::AnimateExitWithAnimator() {
    shop::SetTouchable(Get<CanvasGroup>(), false);
    waitingForUpdate_ = true;
    PlayState("ShopBallItemDisappear");
}
