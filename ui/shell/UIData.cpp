#include "ui/shell/UIData.h"

#include "app/packages/DynamicImageCacher.h"
#include "app/PlayerAvatars.h"
#include "app/PlayerData.h"
#include "career/snaps/CareerSnapsLocalLoader.h"
#include "career/tiers/TierData.h"
#include "career/tiers/TierImageFallbacks.h"
#include "career/tiers/TierLeagueLogos.h"
#include "config/ConfigurationManager.h"
#include "core/Order.h"
#include "customization/types.h"
#include "economy/bags/BagData.h"
#include "economy/balls/BallsManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "ui/shell/SpriteDatabase.h"
#include "ui/text/RtlTextEx.h"

using namespace engine;

DESCRIBE(UIData) {
    FIELDS(hardCurrencyIcons, softCurrencyIcons, hardCurrencyIconGos, softCurrencyIconGos, hardCurrencyShopSprite,
           softCurrencyShopSprite, hardCurrencyBaseIcon, softCurrencyBaseIcon, hardCurrencyBaseIconGo,
           softCurrencyBaseIconGo, DailySpinSprite, GoldenShotSprite, infiniteLives, shopBannerRibbonSprite,
           RandomSkillSprite, RandomVipBallSprite, RandomPremiumBallSprite, RandomCommonBallSprite, RandomVipItemSprite,
           RandomPremiumItemSprite, RandomCommonItemSprite, SkinIcon, GlovesIcon, OutfitIcon, ShortsIcon, TshirtIcon,
           ShoesIcon, AddonIcon, AddonLegIcon, ArmsIcon, HairIcon, StyleIcon, BeardIcon, BadgeIcon, AddOnsTattoosIco,
           DefaultAvatarSprite, ballsCategorysSpecs);
    type.CreateOrder(CreateRank::Databases);
}

DESCRIBE_RECORD(UIData::ShopCurrencyIcon) {
    FIELDS(sprite, useMask, sizeDelta);
}

DESCRIBE_RECORD(UIBallCategoryData) {
    FIELDS(category, outlineColor, barsColor, gradientColor, skillBarColor, skillBarOutlineColor, skillBarItemColor,
           skillBarItemActiveColor, skillBarItemUpgradeColor, backgroundColor, expOutlineColor, nameColor,
           backgroundIcon, addedBgSprite, disabledIcon, showExtraBackground, showSkillOutline);
}

DESCRIBE_RECORD(UIData::TextToTranslate) {
    FIELDS(tfText, translationId);
}

void UIData::OnCreate() {
    if (Picture picture = PlayerAvatars::GetDefault()) DefaultAvatarSprite = picture;
}

// ---- Players

UIData::Picture UIData::AvatarOrDefault(const Picture& avatar) {
    return avatar ? avatar : Get()->DefaultAvatarSprite;
}

UIData::Picture UIData::OwnAvatar() {
    const PlayerData* player = PlayerData::Instance();
    return player->avatarReceived ? player->userData.avatar : Get()->DefaultAvatarSprite;
}

// ---- Products

UIData::Picture UIData::GetSpriteById(int id, int quantity) const {
    if (PlayerData::ProductIsHardCurrency(id)) return GetHardCurrencyIconByQuantity(quantity);
    if (PlayerData::ProductIsSoftCurrency(id)) return GetSoftCurrencyIconByQuantity(quantity);
    if (PlayerData::ProductIsBallQuantity(id) || PlayerData::ProductIsBall(id)) {
        const BallsManager* balls = BallsManager::Get();
        if (!balls) return nullptr;
        auto ball = PlayerData::ProductIsBall(id) ? balls->GetBall(id) : balls->GetBallByQuantityId(id);
        return ball ? ball->GetBallIconForUi() : nullptr;
    }
    if (PlayerData::ProductIsSkillQuantity(id) || PlayerData::ProductIsSkill(id)) {
        const SkillsManager* skills = SkillsManager::Get();
        if (!skills) return nullptr;
        auto skill = PlayerData::ProductIsSkill(id) ? skills->GetSkill(id) : skills->GetSkillByQuantityId(id);
        return GetSkillIcon(skill ? skill->skillData->Icon : "");
    }
    if (PlayerData::ProductIsBag(id)) {
        const ConfigurationManager* configuration = ConfigurationManager::Instance();
        auto bag = configuration ? configuration->GetBagInfo(id) : nullptr;
        return GetBagSprite(bag ? bag->category : BagCategory::common);
    }
    if (PlayerData::ProductIsPremiumLuckyShot(id)) return GoldenShotSprite;
    if (PlayerData::ProductIsDailySpin(id)) return DailySpinSprite;
    Log::Error(Str("id not recognized in UIDATA.GetSpriteById - ", id));
    return softCurrencyBaseIcon;
}

struct Band {
    int upTo;
    const char* name;
};
template <size_t N>
static UIData::Picture PictureOf(int quantity, const Band (&bands)[N], const char* beyond) {
    for (const Band& band : bands)
        if (quantity <= band.upTo) return SpriteDatabase::GetResource(band.name);
    return SpriteDatabase::GetResource(beyond);
}

UIData::Picture UIData::GetHardCurrencyIconByQuantity(int quantity) const {
    static constexpr Band bands[] = {{200, "icon_cash_02"},
                                     {520, "icon_cash_03"},
                                     {1100, "icon_cash_04"},
                                     {2500, "icon_cash_05"},
                                     {8000, "icon_cash_06"}};
    return PictureOf(quantity, bands, "icon_cash_07");
}
UIData::Picture UIData::GetSoftCurrencyIconByQuantity(int quantity) const {
    static constexpr Band bands[] = {{20'000, "icon_coins_2"},
                                     {55'000, "icon_coins_3"},
                                     {115'000, "icon_coins_4"},
                                     {260'000, "icon_coins_5"},
                                     {800'000, "icon_coins_6"}};
    return PictureOf(quantity, bands, "icon_coins_7");
}

UIData::Picture UIData::GetBagSprite(BagCategory category) const {
    switch (category) {
        case BagCategory::common:
            return SpriteDatabase::GetResource("icon_bag_standard");
        case BagCategory::premium:
            return SpriteDatabase::GetResource("icon_bag_premium");
        case BagCategory::vip:
            return SpriteDatabase::GetResource("icon_bag_vip");
        case BagCategory::timedPremium:
            return SpriteDatabase::GetResource("bag_andvanced");
        case BagCategory::timedVip:
            return SpriteDatabase::GetResource("bag_expert");
        default:
            return SpriteDatabase::GetResource("bag_basic");
    }
}
UIData::Picture UIData::GetBagSprite(std::string_view productId) const {
    auto isOf = [&](const std::string& kind) {
        return productId.starts_with(kind) || productId.starts_with("promo_" + kind);
    };
    return GetBagSprite(isOf("bag_premium") ? BagCategory::premium
                        : isOf("bag_vip")   ? BagCategory::vip
                                            : BagCategory::common);
}

UIData::Picture UIData::GetSkillIcon(std::string_view strIconName) const {
    Picture icon = strIconName.empty() ? nullptr : SpriteDatabase::GetResource(strIconName);
    return icon ? icon : SpriteDatabase::GetResource("skill_icon_01");
}
UIData::Picture UIData::GetEmoticon(std::string_view name) const {
    return SpriteDatabase::GetResource(name);
}
UIData::Picture UIData::GetSpeedArrows(std::string_view color) const {
    return SpriteDatabase::GetResource("Speed_bar_arrow_" + std::string(color));
}

const UIBallCategoryData& UIData::GetBallCategoryData(BallCategory cat) const {
    static const UIBallCategoryData none;
    for (const UIBallCategoryData& look : ballsCategorysSpecs)
        if (look.category == cat) return look;
    return ballsCategorysSpecs.empty() ? none : ballsCategorysSpecs.front();
}

// ---- The locker room

UIData::Picture UIData::GetCustomizeCategoryIcon(EquipmentUICategories cat) const {
    return cat == EquipmentUICategories::addon    ? AddonIcon
           : cat == EquipmentUICategories::outfit ? OutfitIcon
                                                  : StyleIcon;
}
UIData::Picture UIData::GetCustomizeIcons(EquipmentUIGroups group) const {
    switch (group) {
        case EquipmentUIGroups::skins:
            return SkinIcon;
        case EquipmentUIGroups::hairs:
            return HairIcon;
        case EquipmentUIGroups::beards:
            return BeardIcon;
        case EquipmentUIGroups::shirts:
            return TshirtIcon;
        case EquipmentUIGroups::trousers:
            return ShortsIcon;
        case EquipmentUIGroups::shoes:
            return ShoesIcon;
        case EquipmentUIGroups::socks:
            return AddonLegIcon;
        case EquipmentUIGroups::gloves:
            return GlovesIcon;
        case EquipmentUIGroups::tattoos:
            return AddOnsTattoosIco;
        case EquipmentUIGroups::misc:
            return ArmsIcon;
        case EquipmentUIGroups::badges:
            return BadgeIcon;
        default:
            return AddonIcon;
    }
}

// ---- Countries and events

static std::string FlagName(std::string_view country) {
    return "flags/" + std::string(country);
}
bool UIData::IsCountryFlagDefined(std::string_view country) const {
    return !country.empty() && Sprite::Exists(FlagName(country));
}
UIData::Picture UIData::GetCountryFlagSprite(std::string_view country) const {
    if (country == "EN") country = "UK";
    return Sprite::Find(FlagName(IsCountryFlagDefined(country) ? country : "DEFAULT"));
}

static std::shared_ptr<const SpecialEventExtraDataSO> EventPictures() {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    return events ? events->GetShownEventExtraData() : nullptr;
}
UIData::Picture UIData::GetSpecialEventTicketIcon() const {
    auto pictures = EventPictures();
    return pictures && pictures->ticket ? pictures->ticket : SpriteDatabase::GetResource("ticket_default");
}
UIData::Picture UIData::GetSpecialEventCupIcon() const {
    auto pictures = EventPictures();
    return pictures ? pictures->cupSprite : nullptr;
}

// ---- Tiers

UIData::Picture UIData::ResolveTierSprite(const std::string& primaryId, const std::string& fallbackId) {
    const DynamicImageCacher* cacher = DynamicImageCacher::Get();
    if (!cacher) return nullptr;
    Picture picture = cacher->GetLoadedSprite(primaryId);
    return picture ? picture : cacher->GetLoadedSprite(fallbackId);
}

UIData::Picture UIData::GetTierLogoSprite(const TierData* tierData) const {
    if (!tierData) return nullptr;
    Picture logo = TierLeagueLogos::Get(tierData->TierId);
    return logo ? logo : ResolveTierSprite(tierData->logoImage, TierImageFallbacks::ResolveLogoId(tierData->logoImage));
}
UIData::Picture UIData::GetTierSnapSprite(const TierData* tierData) const {
    if (!tierData) return nullptr;
    Picture snap = TierPlaygroundSnaps::Get(tierData->TierId);
    return snap ? snap : GetTierSnapSprite(tierData->backgroundImage);
}
UIData::Picture UIData::GetTierSnapSprite(const std::string& id) const {
    Picture snap = CareerSnapsLocalLoader::GetSprite(id);
    return snap ? snap : ResolveTierSprite(id, TierImageFallbacks::ResolveSnapId(id));
}
Color UIData::GetTierTitleColor(const TierData& tierData) const {
    return tierData.titleBackgroundColor;
}

void UIData::AddDownloadedTierImages(const std::string& imagesBundleName, const Picture& logo,
                                     const Picture& snap) const {
    DynamicImageCacher* cacher = DynamicImageCacher::Get();
    if (cacher && logo) RegisterTierSprite(*cacher, imagesBundleName + "_logo", logo);
    if (cacher && snap) RegisterTierSprite(*cacher, imagesBundleName + "_snap", snap);
}
void UIData::RegisterTierSprite(DynamicImageCacher& cacher, const std::string& id, const Picture& sprite) {
    for (auto& entry : cacher.allSprites)
        if (entry.id == id) {
            entry.sprite = sprite;
            return;
        }
    cacher.allSprites.push_back({id, sprite});
}
