#include "social/gifts/UIGiftPanel.h"

#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(UIGiftPanel, UIWindow) {
    using Text = const std::string&;
    FIELDS(tfTitle, tfDescr, tfContinue, iconProduct, continueBtn, collectFx);
    METHODS(Signal_OnContinueRelease);
    type.Method("OnShow", static_cast<void (UIGiftPanel::*)(Text, Text, Text, Text, UIGiftPanel::Callback)>(
                              &UIGiftPanel::OnShow));
}

void UIGiftPanel::OnShow(const std::string& title, const std::string& descr, const std::string& btnLabel,
                         const std::string& productId, Callback callback) {
    productId_ = productId;
    const std::shared_ptr<ProductData> product = ConfigurationManager::Instance()->GetProductInfo(productId);
    const bool isBag = product && product->productType == "type_bag";
    OnShow(title, descr, btnLabel, isBag ? UIData::Get()->GetBagSprite(productId) : nullptr, std::move(callback));
}

void UIGiftPanel::OnShow(const std::string& title, const std::string& descr, const std::string& btnLabel,
                         std::shared_ptr<const engine::Sprite> iconSprite, Callback callback) {
    btnCallback_ = std::move(callback);
    Owner().SetActive(true);
    tfTitle->SetText(title);
    tfDescr->SetText(descr);
    tfContinue->SetText(btnLabel);
    Show(iconProduct, iconSprite != nullptr);
    iconProduct->SetSprite(iconSprite);
    if (iconSprite) iconProduct->SetNativeSize();
    Show(continueBtn, true);
    Show(collectFx, false);
    UISound::Play("menu_congratulation_panel");
    Enter();
}

void UIGiftPanel::Signal_OnContinueRelease() {
    if (!Press(Gate::None, "menu_button_collect")) return;
    ShowAnew(collectFx);
    Show(continueBtn, false);
    ClosePopupInternal();
}

void UIGiftPanel::ClosePopupInternal() {
    CloseAfter(1);
}

void UIGiftPanel::OnLeft() {
    Remove();
    if (const Callback callback = std::exchange(btnCallback_, {})) callback(productId_);
}
