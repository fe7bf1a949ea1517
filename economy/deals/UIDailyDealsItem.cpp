#include "economy/deals/UIDailyDealsItem.h"

#include "app/PlayerData.h"
#include "career/skills/UISkillItem.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/pages/UICustomizationItemData.h"
#include "economy/bags/BagData.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DailyDealItemDatabase.h"
#include "economy/goods/FakeProductData.h"
#include "economy/shop/cards/UIShopBallItem.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(DailyDealItemDatabase) {
    FIELDS(resources);
}

DESCRIBE(UIDailyDealsItem) {
    FIELDS(cardCountGO, tfCardCount);
}

UIDailyDealsItem::Kind UIDailyDealsItem::KindOf(int id) {
    if (PlayerData::ProductIsCustomizationItem(id)) return Kind::customizationItem;
    if (PlayerData::ProductIsBag(id)) return Kind::bag;
    if (PlayerData::ProductIsBall(id) || PlayerData::ProductIsBallQuantity(id)) return Kind::ball;
    if (PlayerData::ProductIsHardCurrency(id) || PlayerData::ProductIsSoftCurrency(id)) return Kind::currency;
    if (PlayerData::ProductIsSkill(id) || PlayerData::ProductIsSkillQuantity(id)) return Kind::skill;
    return PlayerData::ProductIsRandomPlaceholder(id) ? Kind::randomItem : Kind::none;
}

std::shared_ptr<BallObj> UIDailyDealsItem::BallOf(int id) {
    const BallsManager& balls = *BallsManager::Get();
    return balls.IsBallQuantityId(id) ? balls.GetBallByQuantityId(id) : balls.GetBall(id);
}

std::shared_ptr<Skill> UIDailyDealsItem::SkillOf(int id) {
    const SkillsManager& skills = *SkillsManager::Get();
    return PlayerData::ProductIsSkill(id) ? skills.GetSkill(id) : skills.GetSkillByQuantityId(id);
}

void UIDailyDealsItem::OnSetup(const OfferItemData& item) {
    Itemdata = item;
    Draw();
    shop::ShowCardCount(cardCountGO, tfCardCount, item.productQuantity);
}

// --- Cards

DESCRIBE(UIDailyItemBall, UIDailyDealsItem) {
    FIELDS(ballItem);
}

void UIDailyItemBall::Draw() {
    const int id = Itemdata.productId;
    const auto ball = BallOf(id);
    if (!ball) return Log::Error(Str("No ball found for id:", id));
    ballItem->Setup(ball, false, true);
}

DESCRIBE(UIDailyItemCustomization, UIDailyDealsItem) {
    FIELDS(customizationItem);
}

void UIDailyItemCustomization::Draw() {
    const auto* item = CharacterCustomizationManager::Get()->GetCustomizationItem(Itemdata.productId);
    if (!item) return Log::Error(Str("No customization item data found for id:", Itemdata.productId));
    if (customizationItem) customizationItem->Setup(item, false);
}

void UIDailyItemCustomization::OnPackageLoadInRAMEnded(const std::string& packageName) {
    if (customizationItem && customizationItem->Owner().IsActive()) customizationItem->UpdateStatus(packageName, true);
}

DESCRIBE(UIDailyItemSkill, UIDailyDealsItem) {
    FIELDS(skillItem);
}

void UIDailyItemSkill::Draw() {
    const int id = Itemdata.productId;
    const auto skill = SkillOf(id);
    if (!skill) return Log::Error(Str("Given skill is not found by id: ", id));
    if (skillItem) skillItem->Setup({.skillType = skill->Type}, false);
}

DESCRIBE(UIDailyItemRandom, UIDailyDealsItem) {
    FIELDS(icon, rarityBg, tfRarity, rarityGO, premiumColor, vipColor);
}

void UIDailyItemRandom::Draw() {
    using Of = FakeProductData::FakeProductType;
    using Rarity = FakeProductData::FakeProductFilter;
    const auto card = ConfigurationManager::Instance()->GetProductPlaceholderInfo(Itemdata.productId);
    if (!card) return;
    const UIData& pictures = *UIData::Get();
    const bool isVip = card->filter == Rarity::vip, isPremium = card->filter == Rarity::premium;
    Show(rarityGO, card->type != Of::skill && (isVip || isPremium));
    tfRarity->SetKey(isVip ? "items_vip_tag" : "items_premium_tag");
    rarityBg->SetColor(isVip ? vipColor : premiumColor);
    if (card->type == Of::skill)
        icon->SetSprite(pictures.RandomSkillSprite);
    else if (card->type == Of::ball)
        icon->SetSprite(isVip       ? pictures.RandomVipBallSprite
                        : isPremium ? pictures.RandomPremiumBallSprite
                                    : pictures.RandomCommonBallSprite);
    else
        icon->SetSprite(isVip       ? pictures.RandomVipItemSprite
                        : isPremium ? pictures.RandomPremiumItemSprite
                                    : pictures.RandomCommonItemSprite);
}

// --- Money and bags

DESCRIBE(UIDailyItemCurrencies, UIDailyDealsItem) {
    FIELDS(icon, tfQuantity);
}

static Vector3 ScaleOfCoinPile(int coins) {
    if (coins <= 55'000) return Vector3::One() * 1.3f;
    if (coins <= 115'000) return {1.4f, 1.4f, 1.3f};
    return Vector3::One() * (coins <= 260'000 ? 1.5f : coins <= 800'000 ? 1.6f : 1.8f);
}

void UIDailyItemCurrencies::Draw() {
    const UIData& pictures = *UIData::Get();
    const int amount = Itemdata.productQuantity;
    const bool isCash = PlayerData::ProductIsHardCurrency(Itemdata.productId), isBigPile = isBigOffer_ && !isCash;
    icon->SetSprite(isCash ? pictures.GetHardCurrencyIconByQuantity(amount)
                           : pictures.GetSoftCurrencyIconByQuantity(isBigPile && amount <= 20'000 ? 55'000 : amount));
    tfQuantity->SetText(isBigPile ? "" : Vosk::Core::StringUtils::FormatGroupSeparator(amount));
    if (isBigPile) icon->Owner().SetLocalScale(ScaleOfCoinPile(amount));
}

DESCRIBE(UIDailyItemBag, UIDailyDealsItem) {
    FIELDS(bagIcon, tfQuantity);
}

void UIDailyItemBag::Draw() {
    if (const auto bag = ConfigurationManager::Instance()->GetBagInfo(Itemdata.productId))
        bagIcon->SetSprite(UIData::Get()->GetBagSprite(bag->category));
    tfQuantity->SetText(Itemdata.productQuantity > 1 ? Str("x", Itemdata.productQuantity) : "");
    if (isBigOffer_) bagIcon->Owner().SetLocalScale(Vector3::One() * 1.3f);
}
