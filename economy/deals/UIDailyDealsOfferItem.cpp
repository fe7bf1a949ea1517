#include "economy/deals/UIDailyDealsOfferItem.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "app/resources/DatabaseHandler.h"
#include "app/Translate.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DailyDealItemDatabase.h"
#include "economy/deals/DailyDealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/deals/UIDailyDealsItem.h"
#include "economy/deals/UIinApp.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/shell/SpriteDatabase.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIDailyDealsOfferItem) {
    FIELDS(tfTitle, tfDescription, tfSoldOut, tfProductPrice, tfProductPriceDiscounted, tfProductPriceMultiple,
           tfProductPriceDiscountedMultiple, productCurrencyIcon, productCurrencyIconDiscounted,
           productCurrencyIconMultiple, productCurrencyIconDiscountedMultiple);
    FIELDS(soldOutPanel, singleContainerGO, multipleContainerGO, itemContainer, itemContainers, plusText, animation,
           soldOutPanelAnim);
    FIELDS(softPriceSingle, softPriceDouble, inAppSingle, inAppDouble);
    METHODS(Signal_OnBuyRelease, OnConfirmationPopupClosed);
}

void UIDailyDealsOfferItem::SetupDeal(const std::shared_ptr<DailyOffer>& offer, bool /*usePrevValue*/,
                                      bool updateBuyableGfx) {
    DailyDealsManager& deals = *DailyDealsManager::Get();
    deals.Subscribe(this);
    RezideDoVeda::Instance()->AddListener(this);
    offer_ = offer;
    buyable_ = offer->GetCanBeBought();
    const bool several = offer->offerData.items.size() > 1 && multipleContainerGO;
    Show(singleContainerGO, !several);
    Show(multipleContainerGO, several);
    ShowTexts();
    ShowPrice(several);
    ShowItems(several);
    if (updateBuyableGfx) {
        Show(soldOutPanel, !buyable_);
        tfSoldOut->SetKey("sold_out");
        shop::SetTouchable(Get<CanvasGroup>(), buyable_);
    }
    if (deals.GetThisDealIsEndingIn5Secs()) OnDealsAreEnding();
}

void UIDailyDealsOfferItem::OnEnd() {
    if (DailyDealsManager* deals = DailyDealsManager::Get()) deals->Unsubscribe(this);
    if (RezideDoVeda* seller = RezideDoVeda::Instance()) seller->RemoveListener(this);
}

void UIDailyDealsOfferItem::ShowTexts() const {
    if (singleContainerGO->IsActiveSelf() && PlayerData::ProductIsBall(offer_->FirstProductId())) {
        const std::string name = BallsManager::Get()->GetBall(offer_->FirstProductId())->BallData->BallName();
        tfTitle->SetText(Translate("daily_offer_ball_title", name));
        return ShowText(tfDescription, name);
    }
    const DailyOfferData& data = offer_->offerData;
    tfTitle->SetText(data.titleTag.empty() ? "" : Translate(data.titleTag));
    ShowText(tfDescription, data.descriptionTag.empty() ? "" : Translate(data.descriptionTag));
}

void UIDailyDealsOfferItem::ShowPrice(bool ofSeveral) const {
    const DailyOfferData& data = offer_->offerData;
    UIinApp* ofStore = ofSeveral ? inAppDouble : inAppSingle;
    Show(ofStore, data.IsInappPurchase);
    Show(ofSeveral ? softPriceDouble : softPriceSingle, !data.IsInappPurchase);
    if (data.IsInappPurchase) {
        const std::string price = RezideDoVeda::Instance()->GetPriceText(data.InappPurchaseId);
        return price.empty() ? ofStore->SetNotAvailable() : ofStore->Setup(price, {});
    }

    Text* former = ofSeveral ? tfProductPriceDiscountedMultiple : tfProductPriceDiscounted;
    UIImage* formerIcon = ofSeveral ? productCurrencyIconDiscountedMultiple : productCurrencyIconDiscounted;
    const auto money = SpriteDatabase::GetResource(offer_->GetCurrency() == "cash" ? "icon_cash_01" : "icon_coins_01");
    ShowNumber(ofSeveral ? tfProductPriceMultiple : tfProductPrice, offer_->GetPrice());
    (ofSeveral ? productCurrencyIconMultiple : productCurrencyIcon)->SetSprite(money);
    ShowNumber(former, offer_->GetDiscount());
    formerIcon->SetSprite(money);
    Show(former, offer_->GetDiscount() > 0);
    Show(formerIcon, offer_->GetDiscount() > 0);
}

void UIDailyDealsOfferItem::ShowItems(bool several) {
    const std::vector<OfferItemData>& items = offer_->offerData.items;
    if (!views_.empty()) {
        for (size_t i = 0; i < std::min(views_.size(), items.size()); ++i)
            if (views_[i]) views_[i]->OnUpdate(items[i]);
    } else if (several && offer_->offerData.OfferType == DailyDealType::BIG) {
        for (size_t i = 0; i < std::min(items.size(), itemContainers.size()); ++i) {
            Show(itemContainers[i], true);
            if (i > 0) Show(plusText.at(i - 1), true);
            AddView(items[i], *itemContainers[i]);
        }
    } else if (!items.empty()) {
        AddView(items.front(), *itemContainer);
    }
}

void UIDailyDealsOfferItem::AddView(const OfferItemData& item, const SceneObject& parent) {
    constexpr std::string_view kViewOfKind[] = {"",
                                                "DailyItemBall",
                                                "DailyItemSkill",
                                                "DailyItemRandom",
                                                "DailyItemCustomization",
                                                "DailyItemCurrency",
                                                "DailyItemBag"};
    const std::string_view name = kViewOfKind[static_cast<int>(UIDailyDealsItem::KindOf(item.productId))];
    Ref<UIDailyDealsItem>& view = views_.emplace_back();
    if (name.empty()) return;
    const auto prefab = DatabaseHandler::GetDatabaseOfType<DailyDealItemDatabase>()->GetResource(name);
    view = shop::Spawn(*prefab, *RectTransform::Of(parent));
    view->SetIsBigOffer(offer_->offerData.OfferType == DailyDealType::BIG && offer_->offerData.items.size() == 1);
    view->OnSetup(item);
}

void UIDailyDealsOfferItem::Cover(const std::string& key) const {
    Show(soldOutPanel, true);
    tfSoldOut->SetKey(key);
    if (soldOutPanelAnim) soldOutPanelAnim->Play();
}

void UIDailyDealsOfferItem::OnDealCardUpdated(const std::string& offerID, const std::shared_ptr<DailyOffer>& offer) {
    if (offerID != offer_->offerData.offerID) return;
    if (buyable_ && !offer->GetCanBeBought()) {
        hasSoldOut_ = true;
        Cover("sold_out");
    }
    SetupDeal(offer, false, hasSoldOut_);
}

// --- Buying

void UIDailyDealsOfferItem::Signal_OnBuyRelease() {
    const DailyOfferData& data = offer_->offerData;
    if ((data.IsInappPurchase && !RezideDoVeda::Instance()->CanSell(data.InappPurchaseId)) || !Press()) return;
    const std::string& id = data.offerID;
    if (offer_->offerData.items.size() != 1 || !PlayerData::ProductIsBag(offer_->FirstProductId()))
        return UIRoot::Instance()->ShowDailyDealDescriptionPanel(id);
    RididizaDailyDealsManager::GetInstance()->SetWaitingForConfirmDeal(id);
    UIRoot::Instance()->ShowShopBagsDescriptionPanel(
        shop::CardProduct(offer_->FirstProductId(), 1, data.IsInappPurchase ? 0 : offer_->GetPrice(),
                          offer_->GetCurrency()),
        true);
}

void UIDailyDealsOfferItem::OnConfirmationPopupClosed(bool bought) {
    if (bought) DailyDealsManager::Get()->TryBuyDeal(offer_->offerData.offerID);
}

// --- Entrance and exit

void UIDailyDealsOfferItem::GetReadyForAnimation() {
    shop::HideForEntrance(animation);
}

void UIDailyDealsOfferItem::AssertNoAnimation() {
    shop::SkipEntrance(animation);
}

void UIDailyDealsOfferItem::AnimateEntrance(float delay) {
    if (Owner().IsActive()) StartRoutine(shop::PlayEntrance(animation, delay));
}

float UIDailyDealsOfferItem::AnimateExit() {
    return animation && animation->Play("DailyDeals@Exit") ? animation->Find("DailyDeals@Exit")->Length() : 0;
}
