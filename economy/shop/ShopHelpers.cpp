#include "economy/shop/ShopHelpers.h"

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "economy/bags/BagData.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/goods/ProductData.h"
#include "economy/rewards/UIRewardPanel.h"
#include "economy/shop/sections/ShopSectionData.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/dialogs/UIYesOrNoPopup.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;
using Vosk::Core::StringUtils;

namespace shop {

CurrencyType CurrencyOf(std::string_view name) {
    return name == "cash" ? CurrencyType::HardCurrency : CurrencyType::SoftCurrency;
}

void ShowCurrency(UIImage* icon, std::string_view currency) {
    const UIData& pictures = *UIData::Get();
    if (icon) icon->SetSprite(currency == "cash" ? pictures.hardCurrencyBaseIcon : pictures.softCurrencyBaseIcon);
}

void ShowCardCount(SceneObject* badge, Text* label, int count) {
    Show(badge, count > 1);
    ShowText(label, Str("x", count));
}

void ShowLook(SceneObject* ofOldShop, SceneObject* ofNewShop) {
    const bool isNew = ConfigurationManager::Instance()->IsNewShopEnabled();
    Show(ofOldShop, !isNew);
    Show(ofNewShop, isNew);
}

void SetTouchable(CanvasGroup* group, bool touchable) {
    if (group) group->interactable = group->blocksRays = touchable;
}

int OwnedBags(BagCategory category) {
    const std::shared_ptr<BagData> bag = ConfigurationManager::Instance()->GetBagInfo(category);
    const auto* owned = bag ? PlayerData::Instance()->GetBagsInfo(bag->id) : nullptr;
    return owned ? owned->quantity : 0;
}

bool RequireInternet() {
    if (menus::HasInternet()) return true;
    GameManager::Instance()->OnNetworkNotReachable();
    return false;
}

void AskToBuy(const ProductData& pack, std::function<void()> buy) {
    const CurrencyType currency = CurrencyOf(pack.currency);
    if (pack.price < 1 || !PlayerData::Instance()->CanAfford(currency, pack.price)) return buy();
    const bool isCash = pack.productType == "type_cash";
    const std::string question =
        Translate("shop_buy_pack", UIRewardPanel::MoneyText(StringUtils::FormatGroupSeparator(pack.amount), isCash),
                  UIRewardPanel::MoneyText(StringUtils::FormatGroupSeparator(pack.price),
                                           currency == CurrencyType::HardCurrency));
    UIRoot::Instance()->ShowYesOrNo(isCash ? "shop_bt_cash" : "shop_bt_coins", "", "", "",
                                    [buy = std::move(buy)](bool agrees) {
                                        if (agrees && RequireInternet()) buy();
                                    });
    UIRoot::Instance()->yesOrNoPopup->tfDescr->SetText(question);
}

UIShopScrollerPage* FrontPage() {
    const UIPopup* front = UIManager::Get()->FrontPopup();
    return front ? front->Get<UIShopScrollerPage>() : nullptr;
}

std::shared_ptr<ProductData> WithOffer(const std::shared_ptr<ProductData>& product) {
    const auto* offers = VazizoStoreChanges::Instance();
    if (!offers || !offers->ExistsReplacementForProduct(product->id)) return product;
    auto replacement = ConfigurationManager::Instance()->GetProductInfo(offers->GetReplacementForProduct(product->id));
    return replacement ? replacement : product;
}

std::shared_ptr<ProductData> CardProduct(int productId, int amount, int price, const std::string& currency) {
    return std::make_shared<ProductData>(ProductData{
        .amount = amount, .currency = currency, .id = Str(productId), .price = price, .productId = productId});
}

std::shared_ptr<ShopSectionData> SectionData(const std::any& data, std::string_view occasion) {
    if (const auto* section = std::any_cast<std::shared_ptr<ShopSectionData>>(&data)) return *section;
    Log::Error(Str(occasion, " with wrong data type!"));
    return nullptr;
}

void HideForEntrance(ClipPlayer* player) {
    if (player) player->Owner().SetLocalScale(Vector3::Zero());
}

void SkipEntrance(ClipPlayer* player) {
    if (!player) return;
    player->Owner().SetLocalScale(Vector3::One());
    player->Owner().SetLocalRotation({});
}

Routine PlayEntrance(Ref<ClipPlayer> player, float delay) {
    co_await Seconds(delay);
    if (!player) co_return;
    UISound::Play("dd_cards");
    player->Play("DailyDeals@Enter");
}

Routine FlyToBar(int currencyId, Vector3 from) {
    co_await NextFrame();
    if (PlayerData::ProductIsSoftCurrency(currencyId))
        UICoinsFeedback::Instance()->SpawnCoins(3, from, 0.1f);
    else
        UICoinsFeedback::Instance()->SpawnCash(8, from, 0.1f);
    co_await Seconds(0.3f);
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    co_await Seconds(0.3f);
}

void DesignListener::ListenForDesigns() {
    auto* downloads = CustomizationDownloadsManager::Get();
    if (downloads && !downloads->IsSubscribed(this)) downloads->Subscribe(this);
}

void DesignListener::StopListeningForDesigns() {
    auto* downloads = CustomizationDownloadsManager::Get();
    if (downloads && downloads->IsSubscribed(this)) downloads->Unsubscribe(this);
}

}  // namespace shop
