#include "events/SpecialEventsDownloadsManager.h"

#include "customization/catalogue/PackageObjects.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "events/cups/CupSprite.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"

namespace {

// A component that holds a record, so that content can define it.
template <class Record>
class Packaged : public engine::Component, public Record {};

template <class Record>
std::shared_ptr<Record> RecordOn(const engine::SceneObject& object) {
    const Record* record = object.Get<Packaged<Record>>();
    return record ? std::make_shared<Record>(*record) : nullptr;
}

}  // namespace

DESCRIBE_AS("SpecialEventDataSO", Packaged<SpecialEventDataSO>) {
    FIELDS(Logo, LogoNormal, Pattern, patternType, Ticket, badgeBgs, titleColor, Text1Color, Text2Color, TextOutline,
           BadgeBgColor, BadgeGradientColor, BadgePatternColor, BadgeOutlineColor, TitleOutlineColor, PanelText1Color,
           PanelText2Color, ProgressBgColor, ProgressPlaceholderColor, ProgressActiveColor, LogoBgColor, logoLayout,
           rewardParticleEffects, presentationParticleEffects, eventUIEffect, showCollectPopup);
}
DESCRIBE_AS("SpecialEventCupSO", Packaged<SpecialEventCupSO>) {
    FIELDS(CupType, cupTemplates, cupSpriteTemplate, tokensStartPosition, tokensStartDirection);
}
DESCRIBE_AS("SpecialEventExtraDataSO", Packaged<SpecialEventExtraDataSO>) {
    FIELDS(cupSprite, logoMask, banner, ticket, otherSprites, localizationIds, endPageDownfallEffect, endPageCupEffect);
}
DESCRIBE_RECORD(SpecialEventExtraDataSO::SpritesWithId) {
    FIELDS(id, sprite);
}
DESCRIBE_RECORD(SpecialEventExtraDataSO::LocalizationId) {
    FIELDS(id, localizationId);
}
DESCRIBE(SpecialEventsDownloadsManager, AssetBundleDownloadsManager) {}

std::string SpecialEventsDownloadsManager::GetManifestName() const {
    return AssetBundleDownloadsManager::GetManifestName() + "_se";
}

void SpecialEventsDownloadsManager::Fetch(const std::string& packageName) {
    SetRequestAsDownloadable(packageName, true);
    SetRequestLoadInRam(packageName, true);
}

SpecialEventsDownloadsManager::Records SpecialEventsDownloadsManager::RecordsOf(const std::string& packageName) const {
    Records records;
    if (!GetIsRequestInRam(packageName)) return records;
    for (const engine::SceneObject* object : ObjectsOfPackage(*FindPack(packageName))) {
        if (!records.design) records.design = RecordOn<SpecialEventDataSO>(*object);
        if (auto cups = RecordOn<SpecialEventCupSO>(*object)) records.cups.push_back(cups);
        if (!records.extraData) records.extraData = RecordOn<SpecialEventExtraDataSO>(*object);
    }
    return records;
}

void SpecialEventsDownloadsManager::FinalizeLoading(AssetBundlePackState& packState) {
    const std::string& name = packState.packageName;
    if (SpecialEventsManager* events = SpecialEventsManager::Get()) {
        const Records records = RecordsOf(name);
        if (records.design) return events->OnEventRamDataLoaded(name, records.design);
        if (!records.cups.empty()) events->OnCupRamDataLoaded(name, records.cups);
        if (records.extraData) return events->OnEventExtraDataLoaded(name, records.extraData);
    }
    AssetBundleDownloadsManager::FinalizeLoading(packState);
}
