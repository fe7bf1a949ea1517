#include "economy/shop/cards/UIShopPackItem.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIShopPackItem, UIShopPurchaseItem) {
    FIELDS(OfferGo, PrevPriceGo, tfOfferPerc, tfPrevPrice, tfTotal, tfPrice, lineRectTransform, icon, priceIcon, button,
           rowWidthMult, minRowWidth, maxRowWidth);
}

DESCRIBE(UIShopCurrencyItem, UIShopPackItem) {
    FIELDS(tfTitle, oldGFXExtraGO, newGFXExtraGO, prevPriceHardCurrColor, priceHardCurrColor);
    METHODS(Signal_OnClick);
}

DESCRIBE(UIShopCashGoldItem, UIShopPackItem) {
    FIELDS(TagGo, tfTag);
    METHODS(Signal_OnClick);
}

constexpr int kLargestPack = RezideDoVeda::MAX_SHOP_INDEX;

static int RowOfPack(const std::string& purchaseId) {
    int number = 0;
    Parse(purchaseId.substr(purchaseId.rfind('_') + 1), number);
    return kLargestPack - Clamp(number, 0, kLargestPack);
}

void UIShopPackItem::ShowPack(const std::string& purchaseId) {
    productId = purchaseId;
    const auto product = ConfigurationManager::Instance()->GetProductInfo(productId);
    button->interactable = product && product->purchaseType == "soft_purchase";  // there is no store
    if (!product) return;
    const bool hasBonus = product->freePercentage >= 1;
    Show(OfferGo, hasBonus);
    Show(PrevPriceGo, hasBonus);
    if (hasBonus) {
        const std::string before = Vosk::Core::StringUtils::FormatGroupSeparator(product->previousAmount);
        tfOfferPerc->SetText(Str("+", product->freePercentage, "%"));
        tfPrevPrice->SetText(before);
        lineRectTransform->SetSizeDelta(
            {Clamp(rowWidthMult * static_cast<float>(before.size()), minRowWidth, maxRowWidth), 2});
    }
    ShowNumber(tfTotal, product->amount);
    ShowNumber(tfPrice, product->price);
    shop::ShowCurrency(priceIcon, product->currency);
}

// --- Packs in the scrolling shop

void UIShopCurrencyItem::Setup(const Product& purchase) {
    currentData = shop::WithOffer(purchase);
    isHardCurrency = purchase->productType == "type_cash";
    rowIndex = RowOfPack(purchase->id);
    tfTitle->SetText(Translate(purchase->id));
    ShowIcon();
    tfPrevPrice->SetColor(prevPriceHardCurrColor);
    tfTotal->SetColor(priceHardCurrColor);
    tfPrice->SetColor(Color::White());
    shop::ShowLook(oldGFXExtraGO, newGFXExtraGO);
    ShowPack(currentData->id);
}

void UIShopCurrencyItem::ShowIcon() {
    const auto& rows = isHardCurrency ? UIData::Get()->hardCurrencyShopSprite : UIData::Get()->softCurrencyShopSprite;
    if (rowIndex >= std::ssize(rows)) return;
    const UIData::ShopCurrencyIcon& look = rows[static_cast<size_t>(rowIndex)];
    icon->SetSprite(look.sprite);
    shop::RectOf(*icon).SetSizeDelta(look.sizeDelta);
    SceneObject& holder = *icon->Owner().Parent();
    Mask* mask = holder.Get<Mask>();
    if (look.useMask && !mask) holder.AddComponent<Mask>();
    if (look.useMask) icon->SetMaterial(nullptr);
    if (!look.useMask && mask) mask->Destroy();
}

void UIShopCurrencyItem::Signal_OnClick() {
    if (!shop::RequireInternet()) return;
    if (UIShopScrollerPage* page = shop::FrontPage(); page && Press()) page->OnCurrencyReleased(*currentData);
}

// --- Packs in the shop's popup

void UIShopCashGoldItem::Setup(const Product& purchase) {
    Setup(purchase->productType == "type_cash", RowOfPack(purchase->id));
}

void UIShopCashGoldItem::Setup(bool hardCurrency, int row) {
    isHardCurrency = hardCurrency;
    rowIndex = row;
    Ref<SceneObject>& pile = piles_[isHardCurrency];
    if (!pile) {
        const auto& piles = isHardCurrency ? UIData::Get()->hardCurrencyIconGos : UIData::Get()->softCurrencyIconGos;
        pile =
            World::Clone(piles.at(static_cast<size_t>(kLargestPack - row)), &icon->Owner());  // the smallest is first
        pile->SetLocalPosition({});
        pile->SetLocalScale(Vector3::One() * (isHardCurrency ? 0.92f : 0.9f));
    }
    Show(pile, true);
    Show(piles_[!isHardCurrency], false);
    icon->SetEnabled(false);
    Show(TagGo, false);
    ShowPack(Str(isHardCurrency ? RezideDoVeda::cash_header : RezideDoVeda::coins_header, kLargestPack - row));
}

void UIShopCashGoldItem::Signal_OnClick() {
    if (!shop::RequireInternet() || !Press()) return;
    shop::AskToBuy(*ConfigurationManager::Instance()->GetProductInfo(productId), [id = productId] {
        *UIShopPopup::buyingObject = true;
        GameManager::Instance()->BuyProductByPurchaseId(id);
    });
}
