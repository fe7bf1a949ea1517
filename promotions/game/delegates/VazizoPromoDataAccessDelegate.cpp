#include "promotions/game/delegates/VazizoPromoDataAccessDelegate.h"

#include "analytics/VazizoABTests.h"
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/RezideDoVeda.h"
#include "engine/device/DeviceProfile.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/delegates/PList.h"
#include "promotions/game/offers/VazizoTierPromotions.h"

using namespace engine;

std::string VazizoPromoDataAccessDelegate::GetClientLanguage() {
    const LocalizationManager* texts = LocalizationManager::Instance();
    return texts ? texts->CurrentLangID_TwoChars() : "";
}

std::string VazizoPromoDataAccessDelegate::GetCurrentPlatform() {
    const Platform platform = DeviceProfile::Current().platform;
    return platform == Platform::Ios ? "iOS" : platform == Platform::Android ? "Android" : "unknown";
}

static const char* LoginTypeOf(vazizo::create_session::realm_enum realm) {
    using enum vazizo::create_session::realm_enum;
    switch (realm) {
        case guest:
            return "USER_LOGGED_IN_AS_GUEST";
        case facebook:
            return "USER_LOGGED_IN_AS_FACEBOOK";
        case tessaron:
        case tessaron_username_password:
        case tessaron_web_token:
            return "USER_LOGGED_IN_AS_TESSARON";
        case googleplus:
            return "USER_LOGGED_IN_AS_GOOGLE";
    }
    return "";
}

std::string VazizoPromoDataAccessDelegate::GetStringProperty(const std::string& propertyType) {
    const PlayerData* player = PlayerData::Instance();
    if (propertyType == "CountryCode" && player) return player->userData.country_code;
    if (propertyType == "Localization") return GetClientLanguage();
    if (propertyType == "LoginType" && player) return LoginTypeOf(player->loginData.realm);
    if (const RezideDoVeda* seller = RezideDoVeda::Instance(); propertyType == "PayingUserStatus" && seller)
        return seller->userIsPurchaser ? "IS_PAYING_USER" : "IS_NONPAYING_USER";
    if (propertyType == "TutorialStatus") {
        const TutorialManager* tutorial = TutorialManager::Get();
        const bool isDone = !tutorial || tutorial->GetStateDone(TutorialStates::OpenTimedBagsTutorial);
        return isDone ? "TUTORIAL_DONE" : "TUTORIAL_IN_PROGRESS";
    }
    return {};
}

std::string VazizoPromoDataAccessDelegate::GetStringProperty(const std::string& propertyType,
                                                             const JsonObject& propertyInfo) {
    return propertyType == "ABtest" && !propertyInfo.empty() ? GetGroupForAbTest(propertyInfo.At(0).second.Text()) : "";
}

double VazizoPromoDataAccessDelegate::GetNumberProperty(const std::string& propertyType) {
    const PlayerData* player = PlayerData::Instance();
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!player || !configuration) return 0;
    if (propertyType == "UserLevel") return player->userData.Level();
    if (propertyType == "HardCurrencyBalance") return static_cast<double>(player->userData.hardCurrency);
    if (propertyType == "SoftCurrencyBalance") return static_cast<double>(player->userData.softCurrency);
    if (propertyType == "ClientVersion") return configuration->GetClientVersionId(*ServerConnection::CLIENT_VERSION);
    if (const auto* tiers = VazizoTierPromotions::Instance(); propertyType == "MLP" && tiers) return tiers->MLP();
    const std::vector<std::string> parts = Split(propertyType, '-');
    return propertyType.starts_with("Promotion") && parts.size() > 1 ? configuration->GetNumberPromoEquipOwned(parts[1])
                                                                     : 0;
}

std::string VazizoPromoDataAccessDelegate::GetGroupForAbTest(const std::string& testId) {
    return VazizoABTests::Instance().GetGroupForAbTest(testId);
}

Brum_PromotionSystem::TextMap VazizoPromoDataAccessDelegate::GetPromoAbTestEventsFromConfiguration() {
    Brum_PromotionSystem::TextMap events;
    const Data::PList tests(ConfigurationManager::Instance()->GetTreatABTestRawTextData());
    for (const std::string& testId : tests.Keys) {
        const Data::PList* test = VazizoABTests::Instance().IsAbTestActive(testId) ? tests.Find(testId) : nullptr;
        const Data::PList* group = test ? test->Find(GetGroupForAbTest(testId)) : nullptr;
        if (const Data::PList* event = group ? group->Find("postEvent") : nullptr) events.Set(testId, event->Str);
    }
    return events;
}

bool VazizoPromoDataAccessDelegate::PlayerOwnsProduct(const std::string& product) {
    const PlayerData* player = PlayerData::Instance();
    int id = -1;
    return Parse(product, id) && id > 0 && player && player->OwnProduct(id);
}
