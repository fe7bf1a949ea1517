#pragma once
// Finds the picture of an amount of coins, a bag, a product, a country or a tier. The fields are set by
// content/screens/Shared.xml; other pictures are looked up by name.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"
#include "economy/balls/UIBallCategoryData.h"

class DynamicImageCacher;
class RtlTextEx;
enum class BagCategory;
enum class EquipmentUICategories;
enum class EquipmentUIGroups;
struct TierData;

class UIData : public Manager<UIData> {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    struct ShopCurrencyIcon {
        Picture sprite;
        bool useMask = false;
        engine::Vector2 sizeDelta;
    };
    // For lists of texts that a screen translates when it shows.
    struct TextToTranslate {
        engine::Ref<RtlTextEx> tfText;
        std::string translationId;
    };

    // ==== Coins and cash, by row of the shop: small amounts first

    std::vector<Picture> hardCurrencyIcons, softCurrencyIcons;
    std::vector<std::string> hardCurrencyIconGos, softCurrencyIconGos;  // templates
    std::vector<ShopCurrencyIcon> hardCurrencyShopSprite, softCurrencyShopSprite;
    Picture hardCurrencyBaseIcon, softCurrencyBaseIcon;
    std::string hardCurrencyBaseIconGo, softCurrencyBaseIconGo;

    // ==== Prizes, and placeholders for random ones

    Picture DailySpinSprite, GoldenShotSprite, infiniteLives, shopBannerRibbonSprite;
    Picture RandomSkillSprite, RandomVipBallSprite, RandomPremiumBallSprite, RandomCommonBallSprite;
    Picture RandomVipItemSprite, RandomPremiumItemSprite, RandomCommonItemSprite;

    // ==== The locker room

    Picture SkinIcon, GlovesIcon, OutfitIcon, ShortsIcon, TshirtIcon, ShoesIcon, AddonIcon, AddonLegIcon, ArmsIcon;
    Picture HairIcon, StyleIcon, BeardIcon, BadgeIcon, AddOnsTattoosIco;

    Picture DefaultAvatarSprite;
    std::vector<UIBallCategoryData> ballsCategorysSpecs;

    // ==== Lookups. nullptr where there is no such picture, unless they say otherwise.

    Picture GetSpriteById(int id, int quantity) const;  // of a product; plain coins when it isn't known
    Picture GetHardCurrencyIconByQuantity(int quantity) const;
    Picture GetSoftCurrencyIconByQuantity(int quantity) const;
    Picture GetBagSprite(BagCategory category) const;
    Picture GetBagSprite(std::string_view productId) const;
    Picture GetSkillIcon(std::string_view strIconName) const;  // or a default one
    Picture GetEmoticon(std::string_view name) const;
    Picture GetSpeedArrows(std::string_view color) const;
    Picture GetCustomizeCategoryIcon(EquipmentUICategories cat) const;
    Picture GetCustomizeIcons(EquipmentUIGroups group) const;
    const UIBallCategoryData& GetBallCategoryData(BallCategory cat) const;  // unknown ones get the first

    static Picture AvatarOrDefault(const Picture& avatar);
    static Picture OwnAvatar();  // the default one until the player's has arrived

    bool IsCountryFlagDefined(std::string_view country) const;
    Picture GetCountryFlagSprite(std::string_view country) const;  // or a neutral one

    Picture GetSpecialEventTicketIcon() const;  // of the active event, else of the visible one; or a plain ticket
    Picture GetSpecialEventCupIcon() const;

    Picture GetTierLogoSprite(const TierData* tierData) const;
    Picture GetTierSnapSprite(const TierData* tierData) const;
    Picture GetTierSnapSprite(const std::string& id) const;
    engine::Color GetTierTitleColor(const TierData& tierData) const;
    void AddDownloadedTierImages(const std::string& imagesBundleName, const Picture& logo, const Picture& snap) const;
    static Picture ResolveTierSprite(const std::string& primaryId, const std::string& fallbackId);
    static void RegisterTierSprite(DynamicImageCacher& cacher, const std::string& id, const Picture& sprite);

    void OnCreate() override;
};
