#include "economy/rewards/UIPrizeItem.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "economy/bags/BagData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/FakeProductData.h"
#include "economy/goods/ProductData.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/SpecialEventsManager.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIPrizeItem) {
    FIELDS(icon, iconTint, rawIcon, bgGrey, iconOutline, shadowForRandomItems, tfLabel);
}

static std::string PrizeCountText(int amount) {
    return "x" + Vosk::Core::StringUtils::FormatGroupSeparator(amount);
}

void UIPrizeItem::BeginFilling() {
    CustomizationDownloadsManager* downloads = CustomizationDownloadsManager::Get();
    if (downloads && !downloads->IsSubscribed(this)) downloads->Subscribe(this);
    Show(icon, true);
    icon->OwnRect().SetAnchoredY(0);
    Show(rawIcon, false);
    Show(iconTint, false);
    Show(bgGrey, false);
    Show(iconOutline, false);
    Show(shadowForRandomItems, false);
}

void UIPrizeItem::FillProduct(const vazizo::user_info_update& product) {
    using Type = vazizo::user_info_update::type_enum;
    product_ = product;
    bundleProductID_ = bundleProductAmount_ = {};
    BeginFilling();

    const int id = product.product_id, amount = product.delta_amount;
    if (product.type == Type::coins) return ShowAmount(UIData::Get()->softCurrencyIcons.at(3), amount);
    if (product.type == Type::cash) {
        icon->OwnRect().SetAnchoredY(-5);
        return ShowAmount(UIData::Get()->hardCurrencyIcons.at(2), amount);
    }
    if (product.type != Type::product) return;

    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    if (auto listed = configuration.GetProductInfo(id); listed && ShowFromCatalogue(*listed, amount)) return;
    if (auto placeholder = configuration.GetProductPlaceholderInfo(id)) return ShowPlaceholder(*placeholder, amount);
    if (ShowCollectible(id, amount)) return;
    if (auto skill = SkillsManager::Get()->GetSkillByQuantityId(id)) Setup(*skill->skillData, amount);
}

void UIPrizeItem::FillProduct(const std::string& bundleProductID, const std::string& bundleProductAmount) {
    product_.reset();
    bundleProductID_ = bundleProductID;
    bundleProductAmount_ = bundleProductAmount;
    BeginFilling();
    if (bundleProductID.empty() || bundleProductID == "none") return;

    int id = -1, amount = 0;
    Parse(bundleProductAmount, amount);
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    auto listed =
        Parse(bundleProductID, id) ? configuration.GetProductInfo(id) : configuration.GetProductInfo(bundleProductID);
    if ((listed && ShowFromCatalogue(*listed, amount)) || ShowCollectible(id, amount)) return;
    if (auto skill = SkillsManager::Get()->GetSkill(id)) Setup(*skill->skillData, amount);
}

bool UIPrizeItem::ShowFromCatalogue(const ProductData& product, int amount) {
    const UIData& pictures = *UIData::Get();
    if (product.productType == "type_daily_spin") {
        ShowAmount(pictures.DailySpinSprite, amount);
    } else if (product.productType == "type_golden_shot") {
        ShowAmount(pictures.GoldenShotSprite, amount);
    } else if (product.productType == "type_bag") {
        if (auto bag = ConfigurationManager::Instance()->GetBagInfo(product.productId))
            ShowAmount(pictures.GetBagSprite(bag->category), amount);
    } else if (product.productType == "type_cup_event_ticket") {
        SetupTicket(0, amount);
    } else {
        return false;
    }
    return true;
}

void UIPrizeItem::ShowPlaceholder(const FakeProductData& placeholder, int amount) {
    using Type = FakeProductData::FakeProductType;
    using Filter = FakeProductData::FakeProductFilter;
    const UIData& pictures = *UIData::Get();
    Show(shadowForRandomItems, true);
    if (placeholder.type == Type::skill) {
        icon->SetSprite(pictures.RandomSkillSprite);
        return ShowText(tfLabel, Str(PrizeCountText(amount), " ", Translate("skills_info_title")));
    }

    const bool isBall = placeholder.type == Type::ball;
    const char* tag = "items_common_tag";
    Picture picture = isBall ? pictures.RandomCommonBallSprite : pictures.RandomCommonItemSprite;
    if (placeholder.filter == Filter::vip) {
        tag = "items_vip_tag";
        picture = isBall ? pictures.RandomVipBallSprite : pictures.RandomVipItemSprite;
    } else if (placeholder.filter == Filter::premium) {
        tag = "items_premium_tag";
        picture = isBall ? pictures.RandomPremiumBallSprite : pictures.RandomPremiumItemSprite;
    }
    icon->SetSprite(picture);
    ShowText(tfLabel, Str(PrizeCountText(amount), " ",
                          Translate(isBall ? "confirm_random_ball" : "confirm_random_item", Translate(tag))));
}

bool UIPrizeItem::ShowCollectible(int id, int amount) {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (PlayerData::ProductIsBallQuantity(id)) {
        Setup(id, amount);
    } else if (PlayerData::ProductIsSpecialEventItem(id) && events && events->HasActiveEvent()) {
        SetupTicket(0, amount);
    } else if (const CustomizationItemData* item = CharacterCustomizationManager::Get()->GetCustomizationItem(id)) {
        Setup(item);
        ShowText(tfLabel, Str("x", amount));
    } else {
        return false;
    }
    return true;
}

void UIPrizeItem::ShowAmount(const Picture& picture, int amount) {
    icon->SetSprite(picture);
    ShowText(tfLabel, PrizeCountText(amount));
}

void UIPrizeItem::ShowCards(const Picture& picture, const std::string& name, int quantity) {
    icon->SetSprite(picture);
    Show(tfLabel, true);
    ShowText(tfLabel, Str(name, " x", quantity));
    if (!iconOutline || !picture) return;
    Show(iconOutline, true);
    const float height = icon->OwnRect().Height();
    iconOutline->OwnRect().SetSizeDelta({height * picture->size.x / picture->size.y + 2, height + 2});
}

void UIPrizeItem::Setup(int ballId, int quantity) {
    if (auto ball = BallsManager::Get()->GetBallByQuantityId(ballId))
        ShowCards(ball->GetBallIconForUi(), Translate(ball->BallData->Tag), quantity);
}

void UIPrizeItem::Setup(const SkillData& skillData, int quantity) {
    ShowCards(UIData::Get()->GetSkillIcon(skillData.Icon), Translate(skillData.TitleTag), quantity);
}

void UIPrizeItem::SetupTicket(int /*id*/, int amount) {
    icon->SetSprite(UIData::Get()->GetSpecialEventTicketIcon());
    Show(iconOutline, false);
    Show(tfLabel, true);
    ShowText(tfLabel, PrizeCountText(amount));
}

void UIPrizeItem::Setup(const CustomizationItemData* customizationItemData) {
    const CharacterCustomizationModelSO* model = customizationItemData ? customizationItemData->model.Get() : nullptr;
    if (itemIcon_.Show(model, {icon, rawIcon, iconTint})) Show(bgGrey, true);
}

void UIPrizeItem::OnPackageLoadInRAMEnded(const std::string&) {
    if (const auto product = product_)
        FillProduct(*product);
    else if (!bundleProductID_.empty() && !bundleProductAmount_.empty())
        FillProduct(bundleProductID_, bundleProductAmount_);
}

void UIPrizeItem::Free() {
    CustomizationDownloadsManager* downloads = CustomizationDownloadsManager::Get();
    if (downloads && downloads->IsSubscribed(this)) downloads->Unsubscribe(this);
    itemIcon_.Release(rawIcon);
}
