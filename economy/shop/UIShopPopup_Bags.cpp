// The popup's three bags, one of which may be on offer.
#include <algorithm>

#include "analytics/VazizoABTests.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/base/Text.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "match/skills/SkillsManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

namespace {

struct ShelfBag {
    const char *object, *purchaseId, *textKey;
    BagCategory category, promoCategory;

    int Owned() const { return shop::OwnedBags(category) + shop::OwnedBags(promoCategory); }
};

constexpr ShelfBag kShelf[] = {
    {"StandardBag", "bag_common", "shop_balls_standard", BagCategory::common, BagCategory::commonPromo},
    {"PremiumBag", "bag_premium", "shop_balls_premium", BagCategory::premium, BagCategory::premiumPromo},
    {"VipBag", "bag_vip", "shop_balls_vip", BagCategory::vip, BagCategory::vipPromo}};

Text* LabelAt(const SceneObject& root, std::string_view path) {
    return root.FindChild(path)->Get<Text>();
}

}  // namespace

void UIShopPopup::CheckIfBagDiscountEnabled() {
    discountedBag_.reset();
    if (!*BagDiscountEnabled || *UIOpenBagPage::fromGifgBag) return;
    const ShelfBag* bag = std::ranges::find(kShelf, *SelectedBagCategory, &ShelfBag::category);
    if (bag == std::end(kShelf) || bag->Owned() > 0) return;
    const auto record = ConfigurationManager::Instance()->GetBagInfo(bag->category);
    if (record && VazizoABTests::Instance().ArePromoBagsAvailable(record->id)) discountedBag_ = bag - kShelf;
}

void UIShopPopup::InitBagSection() {
    CheckIfBagDiscountEnabled();
    for (size_t bag = 0; bag < std::size(kShelf); ++bag) ShowBagPrice(bag);
}

void UIShopPopup::ShowBagPrice(size_t bag) const {
    const bool isReduced = discountedBag_ == bag;
    const std::string base = kShelf[bag].purchaseId;
    const std::string id =
        Str(isReduced ? "promo_" : "", base, VazizoABTests::Instance().IsBagABTested(base) ? "_abtest" : "");
    const CostData price = ConfigurationManager::Instance()->GetProductCost(id);
    const SceneObject& cost = *BagsSection->FindChild(Str(kShelf[bag].object, "/btCost/costRoot"));
    SceneObject& discount = *std::array{bagStandardDiscountRoot, bagPremiumDiscountRoot, bagVipDiscountRoot}[bag];
    Show(cost.FindChild("icon_bucks"), price.currency == "cash");
    Show(cost.FindChild("icon_coins"), price.currency == "coins");
    Show(cost.FindChild("tfCost"), !isReduced);
    discount.SetActive(isReduced);
    ShowNumber(LabelAt(isReduced ? discount : cost, "tfCost"), price.cost);
    const auto product = isReduced ? ConfigurationManager::Instance()->GetProductInfo(id) : nullptr;
    if (!product) return;
    Text* before = LabelAt(discount, "tfPreviousPrice");
    ShowNumber(before, product->previousPrice);
    RectTransform::Of(*discount.FindChild("line"))->SetSizeDelta({std::min(before->PreferredSize().x + 4, 164.0f), 2});
    LabelAt(discount, "tfDiscount")->SetText(Translate("menu_discount_perc", product->freePercentage));
}

void UIShopPopup::ShowBagTexts() const {
    const char* description = SkillsManager::Get()->AreSkillsUnlocked() ? "_descr_skills" : "_descr";
    for (const ShelfBag& bag : kShelf) {
        const SceneObject& words = *BagsSection->FindChild(Str(bag.object, "/group"));
        LabelAt(words, "tfTitle")->SetKey(Str(bag.textKey, "_title"));
        LabelAt(words, "tfDescr")->SetKey(Str(bag.textKey, description));
    }
}

void UIShopPopup::SetupBagSection() {
    for (const ShelfBag& bag : kShelf) {
        const SceneObject& row = *BagsSection->FindChild(bag.object);
        const int owned = bag.Owned();
        Show(row.FindChild("badge"), owned > 0);
        ShowNumber(LabelAt(row, "badge/tfValue"), owned);
        Show(row.FindChild("btCost"), owned == 0);
        Show(row.FindChild("btOpen"), owned > 0);
        LabelAt(row, "btCost/tfLabel")->SetKey("menu_buy");
        LabelAt(row, "btOpen/tfLabel")->SetKey("menu_open");
    }
}

void UIShopPopup::Signal_OnStandardBagRelease() {
    OnBagRelease(0);
}

void UIShopPopup::Signal_OnPremiumBagRelease() {
    OnBagRelease(1);
}

void UIShopPopup::Signal_OnVipBagRelease() {
    OnBagRelease(2);
}

void UIShopPopup::OnBagRelease(size_t bag) {
    if (!PressWhenReady()) return;
    GameManager::Instance()->BoughtAPromoBag = false;
    if (!shop::RequireInternet()) return;
    *SelectedBagCategory = kShelf[bag].category;
    if (kShelf[bag].Owned() > 0) return OnBagBought();
    GameManager::Instance()->BuyBag(discountedBag_ == bag ? kShelf[bag].promoCategory : kShelf[bag].category);
}

void UIShopPopup::OnBagBought() {
    using Page = UIOpenBagPage;
    TellPage("IgnoreNewsFeedUrgent");
    ClosePopupInternal();
    UIRoot& root = *UIRoot::Instance();
    if (root.skillsPanel.IsActive())
        root.RemoveSkillsPanel();
    else if (root.ballsPanel.IsActive())
        root.RemoveBallsPanel();

    *Page::isShopFromCustomizeBag = *fromCustomizeBag;
    *Page::isShopFromMinigamesMenu = *fromMinigamesMenu;
    if (const std::string page = UIManager::Get()->ActivePageName(); page != "OpenBagPage") *Page::prevPage = page;
    if (*fromPromoRedirect && *gotoBags) *Page::isShopFromRedirectBag = true;
    *Page::isInCareer = false;
    GameManager::GoToPage("OpenBagPage");
    *Page::FromBallsPanel = *FromBallsPanel;
    *Page::FromSkillsPanel = *FromSkillsPanel;
    *Page::FromSkillsInvitePanel = *FromSkillsInvitePanel;
    *Page::isShopBackToBallsPanel = *backToBallsPanel;
    *Page::isShopBackToSkillsPanel = *backToSkillsPanel;
    *Page::isShopBackToTimedBagsPanel = *backToTimedBagPanel;
}
