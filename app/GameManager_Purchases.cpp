// Buying with coins and cash, and what follows from the server's answer.
#include <algorithm>

#include "analytics/VazizoABTests.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/lives/UICareerRefillPanel.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "economy/wheel/UIWheelPanel.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/purchase_product_result.h"
#include "screens/match/pause/UIContinuePlayPanel.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UIWindow.h"

using PurchaseResult = vazizo::purchase_product_result::result_enum;

// --- Requests

void GameManager::BuyBag(BagCategory bag) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const auto record = configuration->GetBagInfo(bag);
    const auto product = record ? configuration->GetProductInfo(record->id) : nullptr;
    if (!product) return UIRoot::Instance()->ShowFeedbackNegativeMessage("feedback_invalid_purchase");
    BuyProductByPurchaseId(product->id + (VazizoABTests::Instance().IsBagABTested(product->id) ? "_abtest" : ""));
}

void GameManager::BuyProductByPurchaseId(const std::string& purchaseId, int showMode, float visibilityDelay) {
    const CostData price = ConfigurationManager::Instance()->GetProductCost(purchaseId);
    if (PlayerData::Instance()->CanAfford(price.currencyType(), price.cost)) {
        ServerConnection::Instance()->PurchaseProduct(purchaseId, 1, false);
        if (*ServerConnection::UseOfflineBackend)  // its answer comes in the next frame
            visibilityDelay = std::max(visibilityDelay, kWaitingPanelDelay);
        return UIRoot::Instance()->ShowWaitingPanel(Translate("feedback_please_wait"), true, visibilityDelay);
    }
    if (showMode == -1 || showMode == 1) *UIShopScrollerPage::shopOpenedFromFooter = showMode == 1;
    OpenShopFor(price.currencyType());
}

void GameManager::BuyDealProduct(const std::string& purchaseId, int cost, std::string_view currency) {
    const CurrencyType type = currency == "coins" ? CurrencyType::SoftCurrency : CurrencyType::HardCurrency;
    if (!PlayerData::Instance()->CanAfford(type, cost)) return OpenShopFor(type);
    ServerConnection::Instance()->PurchaseProduct(purchaseId, 1, true);
    UIRoot::Instance()->ShowInputBlockingPanel();
}

static void CloseWindowsOfGoods() {
    const UIRoot& root = *UIRoot::Instance();
    for (const UIScreen* window :
         {&root.shopBagsDescriptionPanel, &root.shopBallsDescriptionPanel, &root.dailyDealsDescriptionPanel})
        if (window->IsActive()) window->Object()->Get<UIWindow>()->Close();
}

// A shop that is open already scrolls to the section: the stack never has two shops.
void GameManager::OpenShopFor(CurrencyType missing) {
    CloseWindowsOfGoods();
    const bool lacksCoins = missing == CurrencyType::SoftCurrency, lacksCash = missing == CurrencyType::HardCurrency;
    const std::string section = lacksCoins ? "Coins" : lacksCash ? "Cash" : "";
    UIManager* screens = UIManager::Get();
    const UIPopup* front = screens->FrontPopup();
    if (auto* oldShop = front ? front->Get<UIShopPopup>() : nullptr) {
        *UIShopPopup::buyingObject = false;
        if (lacksCoins) oldShop->OnNotEnoughSoftCurrency();
        if (lacksCash) oldShop->OnNotEnoughHardCurrency();
    } else if (auto* shop = front ? front->Get<UIShopScrollerPage>() : nullptr) {
        if (!section.empty()) shop->ScrollTo(section);
    } else {
        if (!section.empty()) *UIShopScrollerPage::areaToBeShownAtStartup = section;
        if (!screens->BringPopupToFront("ShopScrollerPage")) screens->PushPopup("ShopScrollerPage");
    }
    if (!section.empty()) UIRoot::Instance()->ShowToast("feedback_insufficient_funds");
}

void GameManager::OnEquipBall(const BallJsonData* /*data*/) {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->SendEquippedItems();
}

void GameManager::OpenGiftBag(std::string_view productId) {
    *UIShopPopup::SelectedBagCategory = productId == "bag_premium" ? BagCategory::premium
                                        : productId == "bag_vip"   ? BagCategory::vip
                                                                   : BagCategory::common;
    *UIOpenBagPage::prevPage = "MainPage";
    *UIOpenBagPage::fromGifgBag = true;
    *UIOpenBagPage::isInCareer = false;
    GoToPage("OpenBagPage");
}

// --- The server's answer

static const char* RefusalText(PurchaseResult result) {
    switch (result) {
        case PurchaseResult::insufficient_funds:
            return "feedback_insufficient_funds";
        case PurchaseResult::invalid_purchase:
            return "feedback_invalid_purchase";
        case PurchaseResult::transient_error:
            return "feedback_transient_error";
        default:
            return "feedback_error";
    }
}

void GameManager::OnPurchaseProductResponse(const vazizo::purchase_product_result& data,
                                            const std::vector<vazizo::user_info_update>& product_updates) {
    UIRoot* root = UIRoot::Instance();
    root->RemoveWaitingPanel();
    root->RemoveInputBlockingPanel();
    BoughtAPromoBag = false;
    const std::string purchaseId = data.purchase_id.value_or("");
    const auto product = ConfigurationManager::Instance()->GetProductInfo(purchaseId);
    if (data.result != PurchaseResult::success) {
        *UIShopPopup::buyingObject = false;
        root->ShowFeedbackNegativeMessage(RefusalText(data.result));
        if (UIWheelPanel* wheel = product && product->productType == "type_daily_spin" ? OpenWheel() : nullptr)
            wheel->UnfreezeButtons();
        return;
    }
    if (!product && purchaseId.starts_with("deal_")) return UpdateInterface();  // cards, which the shop announces
    if (!product) return root->ShowFeedbackNegativeMessage("feedback_invalid_purchase");

    PlayerData::Instance()->UpdatePurchaseHistory(product->productId, 1);
    if (product->purchaseType == "soft_purchase") {
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_VIRTUAL_CURRENCY_PURCHASE);
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_VIRTUAL_CURRENCY_PURCHASE, purchaseId);
    }
    if (ConfigurationManager::Instance()->IsPackPurchase(purchaseId))
        RezideDoVeda::Instance()->OnFakePackPurchaseCompleted(purchaseId, product_updates);
    else
        ApplyPurchase(data, *product);
}

void GameManager::ApplyPurchase(const vazizo::purchase_product_result& data, const ProductData& product) {
    const std::string& type = product.productType;
    PlayerData* player = PlayerData::Instance();
    ServerConnection* connection = ServerConnection::Instance();
    UIRoot* root = UIRoot::Instance();
    if (type == "type_bag") {
        OnBagPurchased(product);
    } else if (type.starts_with("type_coins") || type.starts_with("type_cash")) {  // the balances include them already
        UpdateInterface();
        const int picture = std::clamp(product.id.back() - '0', 0, RezideDoVeda::MAX_SHOP_INDEX);  // the pack's number
        root->ShowAcquisitionFeedback(Translate("purchase_completed_title"), Translate("purchase_completed_descr"),
                                      product.amount, type.starts_with("type_cash"), picture, false, false);
    } else if (type == "type_daily_spin") {
        player->UpdateDailySpinOwned(product.amount);
        UpdateInterface();
        if (UIWheelPanel* wheel = OpenWheel()) {
            wheel->StartWheel();
            connection->SpinRequest();
        }
    } else if (type == "type_golden_shot") {
        player->UpdateLuckyShotOwned(product.amount);
        UpdateInterface();
        if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->OnLuckyShotPurchaseSuccessful();
    } else if (type == "type_career_refill") {
        UpdateInterface();
        if (root->careerRefillPanel.IsActive())
            root->careerRefillPanel->OnRefillProductPurchased();
        else
            connection->SendCareerRefillRequest();
    } else if (type == "type_career_infinite_matches") {
        connection->SendCareerInfiniteMatchesRequest();
        if (root->careerRefillPanel.IsActive()) root->careerRefillPanel->OnInfiniteMatchesProductPurchased();
    } else if (type == "type_try_again_refill") {
        UpdateInterface();
        if (engine::SceneObject* panel = root->continuePlayPanel.Object())
            panel->Get<UIContinuePlayPanel>()->OnTryAgainRefillProductPurchased();
    } else if (type == "type_cup_event_ticket") {
        if (auto* analytics = VazizoAnalyticsEvents::Instance())
            analytics->OnCupEventStart_VirtualPurchase(data.virtual_purchase_event_id);
        connection->SpecialEventEntryRequest();
    }
}

void GameManager::OnBagPurchased(const ProductData& product) {
    PlayerData::Instance()->UpdateBagsOwned(product.productId, 1);
    const UIPopup* front = UIManager::Get()->FrontPopup();
    const UIPage* page = UIManager::Get()->ActivePage();
    if (auto* shop = front ? front->Get<UIShopScrollerPage>() : nullptr) {
        if (auto bag = ConfigurationManager::Instance()->GetBagInfo(product.productId))
            *UIShopPopup::SelectedBagCategory = bag->category;
        UIOpenBagPage::SetOpenSingleBagMode();
        shop->OnBagBought();
    } else if (auto* oldShop = front ? front->Get<UIShopPopup>() : nullptr) {
        oldShop->SetupBagSection();
        UpdateInterface();
    } else if (auto* opener = page ? page->Get<UIOpenBagPage>() : nullptr) {
        UIOpenBagPage::SetOpenSingleBagMode();
        opener->SetupOpenBagPage();
        UpdateInterface();
    }
}
