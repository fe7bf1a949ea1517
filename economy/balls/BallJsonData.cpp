#include "economy/balls/BallJsonData.h"

#include "app/Translate.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "engine/base/Text.h"

std::string BallJsonData::BallName() const {
    return Translate(TagToLower());
}

std::string BallJsonData::TagToLower() const {
    return engine::Lower(Tag);
}

std::string BallJsonData::toString() const {
    return engine::Str(" ID: ", id, " TAG: ", TagToLower());
}

void BallJsonData::RequestPackage() const {
    auto* downloads = HasPackage() ? CustomizationDownloadsManager::Get() : nullptr;
    if (downloads) downloads->SetRequestLoadInRam(package, true, false);
}
