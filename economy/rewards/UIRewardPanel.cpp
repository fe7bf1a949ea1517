#include "economy/rewards/UIRewardPanel.h"

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/HeldMoney.h"
#include "app/Translate.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIRewardPanel, UIWindow) {
    FIELDS(iconProduct, bgSquaredImage, raysRoot, itemParticles, collectFxPlaceholder, collectFxTemplate,
           squaredBgColor, itemSquaredBgColor);
    METHODS(ClosePopupInternal);
}

void UIRewardPanel::ShowBackdrop(bool forMoney) {
    GameUtils::DestroyChildren(iconProduct->Owner(), true);
    iconProduct->SetEnabled(!forMoney);
    iconProduct->SetColor(Color::White());
    Show(raysRoot, forMoney);
    Show(itemParticles, !forMoney);
    bgSquaredImage->SetColor(forMoney ? squaredBgColor : itemSquaredBgColor);
}

void UIRewardPanel::ShowMoney(bool isCash, int pile) {
    ShowBackdrop(true);
    const UIData& data = *UIData::Get();
    const auto& templates = isCash ? data.hardCurrencyIconGos : data.softCurrencyIconGos;
    const size_t row = std::min(static_cast<size_t>(std::max(pile, 0)), templates.size() - 1);
    menus::Instantiate(Content::Template(templates.at(row)), &iconProduct->Owner());
    iconProduct->SetSprite((isCash ? data.hardCurrencyIcons : data.softCurrencyIcons).at(row));
}

void UIRewardPanel::ShowGoods(const Picture& picture) {
    ShowBackdrop(false);
    if (picture) iconProduct->SetSprite(picture);
}

UIImage* UIRewardPanel::MoneyPicture() const {
    const SceneObject* pile = iconProduct->Owner().Child(0);
    return pile ? pile->GetBelow<UIImage>() : nullptr;
}

void UIRewardPanel::PlayCollectFx() {
    if (!collectFxParticleSystem_) {
        collectFxParticleSystem_ = menus::Instantiate(collectFxTemplate, collectFxPlaceholder)->Get<ParticleSystem>();
        collectFxParticleSystem_->playOnEnable = false;  // not again at the next showing
    }
    collectFxParticleSystem_->Play();
}

void UIRewardPanel::RunExtraCallback() {
    if (const auto callback = std::exchange(extracallback, nullptr)) callback();
}

std::string UIRewardPanel::MoneyText(const std::string& amount, bool isCash) {
    return Str(amount, " ", Translate(isCash ? "menu_cash" : "menu_coins"));
}

void UIRewardPanel::AddToWallet(std::shared_ptr<HeldMoney>& money) {
    if (!money) return;
    std::exchange(money, nullptr)->HandOver();
    GameManager::CheckUserInfoUpdateDataDelayed();
}

void UIRewardPanel::EndPurchase() {
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    *UIShopPopup::buyingObject = false;
}

void UIRewardPanel::GoToBagPage() {
    if (const auto& shop = UIRoot::Instance()->ShopScrollerPage; shop.IsActive())
        shop->OnBagBought();
    else
        GameManager::GoToPage("OpenBagPage");
}
