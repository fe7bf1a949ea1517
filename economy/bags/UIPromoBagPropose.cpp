#include "economy/bags/UIPromoBagPropose.h"

#include "analytics/VazizoABTests.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIPromoBagPropose, UIWindow) {
    FIELDS(tfTitle, tfDiscount, tfPreviousPrice, tfPrice, tfBuy, previousCashIcon, previousGoldIcon, cashIcon, goldIcon,
           iconProduct, lineRectTransform, priceRootRectTransform, discountRoot, buyBtn, closeBtn, rowWidthMult,
           minRowWidth, maxRowWidth);
    METHODS(Signal_OnBuyRelease);
}

std::string UIPromoBagPropose::PurchaseId() const {
    const BagCategory category = *bagCategory;
    if (!withDiscount_)
        return category == BagCategory::vip       ? "bag_vip"
               : category == BagCategory::premium ? "bag_premium"
                                                  : "bag_common";
    if (category < BagCategory::commonPromo || category > BagCategory::vipPromo) return "promo_bag_common";
    const std::string id = category == BagCategory::vipPromo       ? "promo_bag_vip"
                           : category == BagCategory::premiumPromo ? "promo_bag_premium"
                                                                   : "promo_bag_common";
    return VazizoABTests::Instance().IsBagABTested(id) ? id + "_abtest" : id;
}

void UIPromoBagPropose::OnShow() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const auto bag = configuration.GetBagInfo(*bagCategory);
    withDiscount_ = !bag || VazizoABTests::Instance().ArePromoBagsAvailable(bag->id);
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIPromoBagProposeEnter();
    productData_ = configuration.GetProductInfo(PurchaseId());
    if (!productData_) return Remove();

    const bool costsCash = productData_->currency == "cash";
    tfTitle->SetText(Translate("openbag_onemore"));
    tfBuy->SetText(Upper(Translate("menu_buy")));
    tfPrice->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(productData_->price));
    Show(cashIcon, costsCash);
    Show(goldIcon, !costsCash);
    iconProduct->SetSprite(UIData::Get()->GetBagSprite(PurchaseId()));
    iconProduct->SetNativeSize();
    priceRootRectTransform->SetAnchoredY(withDiscount_ ? -40 : -10);
    Show(discountRoot, withDiscount_);
    if (withDiscount_) ShowDiscount(costsCash);

    Show(buyBtn, true);
    Show(closeBtn, true);
    UISound::Play("menu_congratulation_panel");
    Enter();
}

void UIPromoBagPropose::ShowDiscount(bool costsCash) const {
    const std::string before = Vosk::Core::StringUtils::FormatGroupSeparator(productData_->previousPrice);
    tfDiscount->SetText(Translate("menu_discount_perc", productData_->freePercentage));
    tfPreviousPrice->SetText(before);
    Show(previousCashIcon, costsCash);
    Show(previousGoldIcon, !costsCash);
    lineRectTransform->SetSizeDelta(
        {std::clamp(rowWidthMult * static_cast<float>(Utf16Length(before)), minRowWidth, maxRowWidth), 2});
}

void UIPromoBagPropose::Signal_OnBuyRelease() {
    if (!Press(Gate::None)) return;
    const CostData cost = ConfigurationManager::Instance()->GetProductCost(productData_->id);
    if (PlayerData::Instance()->CanAfford(cost.currencyType(), cost.cost)) {
        Show(buyBtn, false);
        Show(closeBtn, false);
        ClosePopupInternal(true);
    }
    // The category of the shown product, which may differ from *bagCategory.
    GameManager::Instance()->BuyBag(ConfigurationManager::Instance()->GetBagInfo(productData_->productId)->category);
    GameManager::Instance()->BoughtAPromoBag = withDiscount_;
}

void UIPromoBagPropose::Signal_OnCloseRelease() {
    if (!Press(Gate::None)) return;
    ClosePopupInternal(false);
    const auto& page = UIRoot::Instance()->OpenBagMenu;
    if (!page.IsActive()) return;
    if (std::exchange(*UIOpenBagPage::promoBagFromBackButton, false))
        page->Signal_OnBackRelease();
    else
        page->OnClosePromoBagPropose();
}

void UIPromoBagPropose::ClosePopupInternal(bool instant) {
    if (Close() && instant) UIRoot::Instance()->RemovePromoBagProposePanel();
}
