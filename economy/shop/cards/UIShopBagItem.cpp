#include "economy/shop/cards/UIShopBagItem.h"

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagData.h"
#include "economy/bags/OpenBagSetupData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/SpriteDatabase.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIShopBagItem, UIShopPurchaseItem) {
    FIELDS(internalStrokeColorCommon, internalStrokeColorPremium, internalStrokeColorVip, QuantityPanel, oldGFXExtraGO,
           newGFXExtraGO, tfQuantity, tfProductName, tfProductPrice, productCurrencyIcon, productIcon, externalStroke,
           internalStroke, buttonImage, buySprite, openSprite);
    METHODS(RefreshBagsQuantitiesBadges, Signal_OnBagRelease);
}

void UIShopBagItem::Setup(const Product& purchase) {
    currentData = shop::WithOffer(purchase);
    tfProductName->SetText(purchase->productType);
    shop::ShowLook(oldGFXExtraGO, newGFXExtraGO);
    bagData_ = ConfigurationManager::Instance()->GetBagInfo(purchase->productId);
    if (!bagData_) return;
    RefreshBagsQuantitiesBadges();
    productIcon->SetSprite(UIData::Get()->GetBagSprite(bagData_->category));
    if (bagData_->category > BagCategory::vip) return;
    const int grade = static_cast<int>(bagData_->category);
    const Color strokes[] = {internalStrokeColorCommon, internalStrokeColorPremium, internalStrokeColorVip};
    tfProductName->SetText(Translate(Str("shop_", NameOf(bagData_->category), "_bag")));
    externalStroke->SetSprite(SpriteDatabase::GetResource(Str("shop_card_stroke_bag0", grade + 1)));
    for (UIImage* stroke : internalStroke) stroke->SetColor(strokes[grade]);
}

void UIShopBagItem::RefreshBagsQuantitiesBadges() {
    if (!bagData_) return;
    const int owned = shop::OwnedBags(bagData_->category);
    userOwnsThisBag_ = owned > 0;
    Show(QuantityPanel, userOwnsThisBag_);
    ShowNumber(tfQuantity, owned);
    tfProductPrice->SetText(userOwnsThisBag_ ? Translate("menu_open")
                                             : Vosk::Core::StringUtils::FormatGroupSeparator(currentData->price));
    shop::ShowCurrency(productCurrencyIcon, currentData->currency);
    Show(productCurrencyIcon, !userOwnsThisBag_ && currentData->currency != "matrix");
    buttonImage->SetSprite(userOwnsThisBag_ ? openSprite : buySprite);
}

void UIShopBagItem::Signal_OnBagRelease() {
    if (!bagData_ || UIManager::Get()->ActivePageName() == "IngamePage") return;
    UISound::Click();
    if (!userOwnsThisBag_) return UIRoot::Instance()->ShowShopBagsDescriptionPanel(currentData, false);
    UIOpenBagPage::SetOpenMultipleBagMode(
        OpenBagSetupData(BagCategoryExtensions::ToCriteriaCategory(bagData_->category)));
    *UIShopPopup::SelectedBagCategory = bagData_->category;
    if (UIShopScrollerPage* page = shop::FrontPage()) page->OnBagBought();
}
