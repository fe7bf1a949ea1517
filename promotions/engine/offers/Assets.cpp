#include "promotions/engine/offers/Assets.h"

#include "engine/base/Text.h"
#include "promotions/engine/config/ValueObject.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kModelPackage, ColorDataVO, PromoVO, r, g, b, a);
VALUE_OBJECT(kModelPackage, AssetConfigVO, PromoVO, useBasePack, rotation, maxWidth, maxHeight, minimumScale,
             maximumScale, colorData, leftX, rightX, offsetX, offsetY, zOrder, anchorX, anchorY, imageEntries,
             textEntries);
VALUE_OBJECT(kModelPackage, ImageDataVO, PromoVO, frameName, plistFilename, spriteFilename);
VALUE_OBJECT(kModelPackage, ImageEntryVO, AssetConfigVO, type, frameName, frameDescription, plistFilename,
             spriteFilename, actionKey, imageData);
VALUE_OBJECT(kModelPackage, TextEntryVO, AssetConfigVO, dataType, tag, transactionId, jsonQuery, bitmapFontName,
             ttfFontName, ttfFontSize, ttfFontOutline, ttfFontOutlineSize, ttfFontOutlineColor, productId, productIndex,
             productMultiplier, shouldGetSum, shouldFormatValue, shouldLocalizeValue, shouldDisplayCurrencyIcon,
             shouldDisplayCoinIcon, shouldDisplayCashIcon, multiline, horizontalStrikethrough, diagonalStrikethrough,
             actionKey, productIdMultiplier);
VALUE_OBJECT(kModelPackage, ButtonConfigurationVO, PromoVO, timerConfiguration, buttonIconImages, buttonTextLabels,
             buttonBackgroundImage, buttonAction, displayRemainingTimeOnBadge, darkenOnPress, colorData);
VALUE_OBJECT(kModelPackage, PopupCustomData, PromoVO, timerConfiguration, textEntries, imageEntries, popUpImage,
             buttonConfiguration, buttonsConfiguration, productsThatKill, needAllProductsToKill,
             doNotShowIfUsingBundleConfiguration, shouldHaveFrame, hideVIPBadge, uniqueId, shouldHaveExitButton,
             allowedStates, appsThatKill, hideIfAppInstalledIOS, hideIfAppInstalledAndroid);
VALUE_OBJECT(kModelPackage, LocalizationResourceVO, PromoVO, baseResource, id, countryCode, regionCode,
             isSpritesheetResource, skipResourceCheck, localizedResourceAmazon, localizedResourceAndroid);

template <class T>
static void ListAssets(AssetList& list, const std::shared_ptr<T>& part) {
    if (part) part->getResourceList(list);
}

template <class T>
static void ListAssets(AssetList& list, const Objects<T>& parts) {
    for (const auto& part : parts) part->getResourceList(list);
}

bool ImageEntryVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    return KeepAsItIs("params", params, fieldName, fieldValue);
}

AssetList& ImageEntryVO::getResourceList(AssetList& outputList) const {
    const ImageFiles* files = this;
    if (imageData) files = imageData.get();

    AssetDefinition& asset = outputList.emplace_back();
    asset.type = type.value_or("");
    asset.isAtlas = IsAtlas();
    asset.name = (asset.isAtlas ? files->frameName : files->spriteFilename).value_or("");
    if (asset.isAtlas) asset.atlasName = files->plistFilename.value_or("");
    asset.spriteName = files->spriteFilename.value_or(files->frameName.value_or(""));

    if (type == CONFIG_IMAGE_TYPE_FRAMED_SPRITE) {
        asset.spriteName = frameName.value_or("") + ".plist";
        asset.isFramedSprite = true;
    } else if (type == CONFIG_IMAGE_TYPE_HORIZONTAL_STRETCH_FRAME) {
        asset.spriteName = frameDescription;
        asset.isFramedSprite = true;
        if (plistFilename) {
            asset.atlasName = *plistFilename;
            asset.isAtlas = true;
        }
    }
    return outputList;
}

AssetList& TextEntryVO::getResourceList(AssetList& outputList) const {
    if (bitmapFontName)
        outputList.push_back({.isBitmapFont = true,
                              .name = *bitmapFontName,
                              .spriteName = engine::Replace(*bitmapFontName, ".fnt", ".png"),
                              .atlasName = *bitmapFontName});
    return outputList;
}

AssetList& ButtonConfigurationVO::getResourceList(AssetList& outputList) const {
    ListAssets(outputList, buttonIconImages);
    ListAssets(outputList, buttonBackgroundImage);
    ListAssets(outputList, buttonTextLabels);
    ListAssets(outputList, timerConfiguration);
    return outputList;
}

AssetList& PopupCustomData::getResourceList(AssetList& outputList) const {
    ListAssets(outputList, imageEntries);
    if (popUpImage) outputList.push_back({.name = *popUpImage, .spriteName = *popUpImage});
    ListAssets(outputList, buttonConfiguration);
    ListAssets(outputList, buttonsConfiguration);
    ListAssets(outputList, timerConfiguration);
    ListAssets(outputList, textEntries);
    return outputList;
}

void PromotionPopupInfo::initWithImage(std::string newImage, std::string newButtonText, std::string newDismissEvent,
                                       std::string newKillEvent, std::shared_ptr<PopupCustomData> newCustomData) {
    image = std::move(newImage);
    buttonText = std::move(newButtonText);
    dismissEvent = std::move(newDismissEvent);
    killEvent = std::move(newKillEvent);
    customData = std::move(newCustomData);
}

}  // namespace tessaron::promotionsystem
