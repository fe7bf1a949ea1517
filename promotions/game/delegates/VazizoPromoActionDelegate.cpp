#include "promotions/game/delegates/VazizoPromoActionDelegate.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/UIManager.h"

static bool StartPromoPurchase(const std::string& productId) {
    const auto product = ConfigurationManager::Instance()->GetProductInfo(productId);
    RezideDoVeda* seller = RezideDoVeda::Instance();
    const bool isSold =
        product && (product->purchaseType == "soft_purchase" || product->purchaseType == "inapp_purchase");
    return isSold && seller && seller->Purchase(productId);
}

// "shop" or "shop|Cash". If the shop is open already, it scrolls to that section.
static void FollowPromoRedirect(const std::string& parameter) {
    const std::vector<std::string> parts = engine::Split(parameter, '|');
    if (parts[0] != "shop") return;
    const std::string area = parts.size() > 1 ? parts[1] : "";
    if (UIShopScrollerPage* page = shop::FrontPage()) return page->ScrollTo(area);
    if (!area.empty()) *UIShopScrollerPage::areaToBeShownAtStartup = area;
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

auto VazizoPromoActionDelegate::PerformAction(const PopupAction& action) -> ActionResult {
    using Brum_PromotionSystem::ActionTypes;
    const std::string type = action.Type(), parameter = action.Parameter();
    if (type == ActionTypes::Transaction)
        return !parameter.empty() && StartPromoPurchase(parameter) ? ActionResult::Delayed : ActionResult::Failure;
    if (type == ActionTypes::Redirect && !parameter.empty()) {
        FollowPromoRedirect(parameter);
        return ActionResult::Success;
    }
    const bool needsNothing = type == ActionTypes::Dismiss || type == ActionTypes::Store || type == ActionTypes::Url;
    return needsNothing ? ActionResult::Success : ActionResult::Failure;
}

void VazizoPromoActionDelegate::OnPromoPurchaseFinished(const PopupAction& action, const std::string& productId,
                                                        bool success) {
    if (success) VazizoPromotions::Instance()->UpdatePromoPurchaseLimit(action.PromoId(), action.Id());
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnPromoPurchaseFinished(promoSystemId_, action.PromoId(), productId, success);
}
