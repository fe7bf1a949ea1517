#pragma once
// How an offer's badge and popup look. The engine only keeps this for the host, and lists the files that it names.
#include <cmath>

#include "promotions/engine/config/PromoVO.h"
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

class ImageEntryVO;
class TextEntryVO;

struct AssetDefinition {
    std::string type;
    bool isAtlas = false, isBitmapFont = false, isFramedSprite = false;
    std::string name, spriteName, atlasName;
};

struct Color {
    static constexpr int Rgb2Hex(int r, int g, int b) { return r << 16 | g << 8 | b; }
};

class ColorDataVO : public PromoVO {
public:
    int r = 0, g = 0, b = 0, a = 0;

    int Hex() const { return Color::Rgb2Hex(r, g, b); }
};

// Where an image or a text is placed.
class AssetConfigVO : public PromoVO {
public:
    std::string useBasePack;
    double rotation = 0;
    double maxWidth = NAN, maxHeight = NAN;
    double minimumScale = 0.2, maximumScale = 1;
    std::shared_ptr<ColorDataVO> colorData;
    double leftX = 0, rightX = 0, offsetX = 0, offsetY = 0, zOrder = 0;
    double anchorX = 0.5, anchorY = 0.5;
    Objects<ImageEntryVO> imageEntries;
    Objects<TextEntryVO> textEntries;
};

struct ImageFiles {
    OptionalText frameName, plistFilename, spriteFilename;

    bool NamesAtlasFrame() const { return plistFilename && frameName; }
};

class ImageDataVO : public PromoVO, public ImageFiles {};

class ImageEntryVO : public AssetConfigVO, public ImageFiles, public IListableResources {
public:
    static constexpr const char* CONFIG_IMAGE_TYPE_SPRITE = "Sprite";
    static constexpr const char* CONFIG_IMAGE_TYPE_FRAMED_SPRITE = "FramedSprite";
    static constexpr const char* CONFIG_IMAGE_TYPE_HORIZONTAL_STRETCH_FRAME = "HorizontalStretchFrame";
    static constexpr const char* CONFIG_IMAGE_TYPE_SPECIAL = "Special";

    OptionalText type;
    Value params;
    std::string frameDescription, actionKey;
    std::shared_ptr<ImageDataVO> imageData;  // in place of its own files

    bool IsAtlas() const { return (imageData && imageData->NamesAtlasFrame()) || NamesAtlasFrame(); }
    bool IsSpecialImage() const { return type.has_value(); }
    AssetList& getResourceList(AssetList& outputList) const override;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

class TextEntryVO : public AssetConfigVO, public IListableResources {
public:
    static constexpr const char* TEXT_DATA_TYPE_TEXT = "text";
    static constexpr const char* TEXT_DATA_TYPE_OLD_PRICE = "oldPrice";
    static constexpr const char* TEXT_DATA_TYPE_NEW_PRICE = "newPrice";
    static constexpr const char* TEXT_DATA_TYPE_OLD_AMOUNT = "oldAmount";
    static constexpr const char* TEXT_DATA_TYPE_NEW_AMOUNT = "newAmount";
    static constexpr const char* TEXT_DATA_TYPE_DESCRIPTION = "description";
    static constexpr const char* TEXT_DATA_TYPE_JSON_QUERY = "jsonQuery";

    std::string dataType, tag, transactionId, jsonQuery;
    OptionalText bitmapFontName;
    std::string ttfFontName;
    double ttfFontSize = 30;
    bool ttfFontOutline = false;
    int ttfFontOutlineSize = 0;
    double ttfFontOutlineColor = 0;
    std::string productId;
    int productIndex = 0, productMultiplier = 1, productIdMultiplier = 1;
    bool shouldGetSum = false, shouldFormatValue = false, shouldLocalizeValue = false;
    bool shouldDisplayCurrencyIcon = false, shouldDisplayCoinIcon = false, shouldDisplayCashIcon = false;
    bool multiline = false, horizontalStrikethrough = false, diagonalStrikethrough = false;
    std::string actionKey;

    AssetList& getResourceList(AssetList& outputList) const override;
};

// A button; an offer's badge is one.
class ButtonConfigurationVO : public PromoVO, public IListableResources {
public:
    std::shared_ptr<TextEntryVO> timerConfiguration;
    Objects<ImageEntryVO> buttonIconImages;
    Objects<TextEntryVO> buttonTextLabels;
    std::shared_ptr<ImageEntryVO> buttonBackgroundImage;
    std::string buttonAction;
    bool displayRemainingTimeOnBadge = false, darkenOnPress = false;
    std::shared_ptr<ColorDataVO> colorData;

    AssetList& getResourceList(AssetList& outputList) const override;
};

// The layout and the rules of an offer's popup.
class PopupCustomData : public PromoVO, public IListableResources {
public:
    std::shared_ptr<TextEntryVO> timerConfiguration;
    Objects<TextEntryVO> textEntries;
    Objects<ImageEntryVO> imageEntries;
    OptionalText popUpImage;  // in this game: the id of the offer's package
    std::shared_ptr<ButtonConfigurationVO> buttonConfiguration;
    Objects<ButtonConfigurationVO> buttonsConfiguration;
    ValueList productsThatKill;  // owning them ends the offer
    bool needAllProductsToKill = false;
    bool doNotShowIfUsingBundleConfiguration = false;
    bool shouldHaveFrame = false;  // in this game: the offer has a popup
    bool hideVIPBadge = false;     // in this game: the popup has no graphics of its own
    std::string uniqueId;
    bool shouldHaveExitButton = false;
    std::string allowedStates;
    ValueList appsThatKill;
    bool hideIfAppInstalledIOS = false, hideIfAppInstalledAndroid = false;

    AssetList& getResourceList(AssetList& outputList) const override;
};

class LocalizationResourceVO : public PromoVO {
public:
    std::string baseResource, id, countryCode, regionCode;
    bool isSpritesheetResource = false, skipResourceCheck = false;
    std::string localizedResourceAmazon, localizedResourceAndroid;

    const std::string& Country() const { return countryCode == "pt" && regionCode == "br" ? regionCode : countryCode; }
};

// A badge is a configured button, or else an image with a text.
struct BadgeInfo {
    std::string text, image;
    std::shared_ptr<ButtonConfigurationVO> badgeConfiguration;

    static BadgeInfo iniWithConfiguration(std::shared_ptr<ButtonConfigurationVO> configuration) {
        return {.badgeConfiguration = std::move(configuration)};
    }
    static BadgeInfo iniWithImage(std::string image, std::string text) { return {std::move(text), std::move(image)}; }
};

struct PromotionPopupInfo : IPromotionPopupInfo {
    std::string image, buttonText, dismissEvent, killEvent;
    std::shared_ptr<PopupCustomData> customData;

    void initWithImage(std::string newImage, std::string newButtonText, std::string newDismissEvent,
                       std::string newKillEvent, std::shared_ptr<PopupCustomData> newCustomData) override;
};

}  // namespace tessaron::promotionsystem
