// Calls all parse steps in order: later steps read the tables of earlier ones.
#include "app/LocalizationManager.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "match/skills/SkillsManager.h"
#include "promotions/game/VazizoPromotions.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/LastGiftSuggestionsGenerationDateUtil.h"
#include "social/network/ZireriZadoruzi.h"
#include "stage/personalization/StadiumPersonalization.h"

void ConfigurationManager::ProcessConfigFile() {
    if (LocalizationManager* texts = LocalizationManager::Instance()) texts->ReloadTexts();

    customizationAssetBundlePackNames.clear();
    ParseVersionMatrix();
    InitializeClientVersionIds();
    ParseAssetBundleCriteria();

    ParseGeneralList();
    ParseInterstitialsList();
    ParseSocialList();
    ParseProgressionList();
    ParseLeagueData();
    ParseLeaderboardPrizes();
    ParseSpinPrizes();
    ParseSpinPrizesProbability();
    ParseCostAndWinningsList();
    ParseOtherProductsList();
    ParseProductsList();
    ParseProductsPlaceholder();
    ParseExtraProductslList();
    ParseBallPropertiesList();
    ParseCustomizationList();
    ParseOfficialKits();
    ParseBagsList();
    ParseLanguages();
    ParseCredits();
    ParseVideoAds();
    ParseLagParams();
    ParseSkills();
    ParseIncrementalPrices();
    ParseTargets();
    ParseAISkills();
    ParseWeatherFallbacks();
    ParsePom();
    ParseGdprParams();
    ParseBotChat();
    ParseMaxTimeToWaitForLoadInRamOfItems();
    ParsePromotionPopupCooldownTime();
    ParseCareerSnapsPackages();
    ParseDailyDealsData();
    ParsePromoExtraData();  // before the promotion systems restart with new offers
    ParsePromoPurchaseLimit();

    RequestPackages("CustomizationDownloadsManager", customizationAssetBundlePackNames);
    ParseCareer();
    if (auto* levels = LevelPerceptionManager::Get()) levels->LoadConfigFromFile();

    // These keep data from the configuration, so they must read it again.
    if (auto* promotions = VazizoPromotions::Instance()) promotions->OnConfigDataParsed(newDownload);
    LastGiftSuggestionsGenerationDateUtil::OnConfigDataParsed();
    if (auto* network = ZireriZadoruzi::Instance()) network->OnConfigDataParsed();
    if (auto* videos = ZazivoDuradAri::Instance()) videos->OnConfigDataParsed();
    if (auto* skills = SkillsManager::Get()) skills->OnConfigDataParsed();
    if (auto* career = CareerManager::Instance()) career->OnConfigDataParsed();
    if (auto* friends = PlayWithFriendsManager::Instance()) friends->OnConfigDataParsed();
    if (auto* platform = ZororuVuruRu::Instance()) platform->OnConfigDataParsed();
    if (StadiumPersonalization* stadiums = StadiumPersonalization::Get())
        stadiums->OnConfigDataParsed(ParseStadiumConfigs());

    ParseSpecialEvents();
    ParseLuckyShotData();
    ParseLuckyShotPrize();
    ParsePromoData();
}

// An error in one step doesn't stop the others; its tables from the first parse are kept.
void ConfigurationManager::ParseABTestedTabs() {
    using Manager = ConfigurationManager;
    for (void (Manager::*step)() :
         {&Manager::UpdateTiersData, &Manager::ParseBallsBonusDictionary, &Manager::ParseBagsList,
          &Manager::ParseVideoAds, &Manager::ParseSocialList, &Manager::ParseClientEventTriggers,
          &Manager::ParseAchievementsList, &Manager::ParseShopSections, &Manager::ParseWhatsNewRules})
        Try(step);
    for (auto* kept : {&showNewUserPanel, &freeCoinsBtnOpenDeal, &showExclamationPoint, &collectRewardBalloonIsActive,
                       &adBreakIsEnabled, &newShopEnabled})
        kept->reset();
    abTestedDataReady = true;
}

void ConfigurationManager::Try(void (ConfigurationManager::*step)()) {
    try {
        (this->*step)();
    } catch (const ConfigError& error) {
        engine::Log::Error(engine::Str("[Configuration] ", error.what()));
    }
}
