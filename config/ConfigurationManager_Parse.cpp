// All parse steps, in their order: later ones read the tables of earlier ones.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ProcessConfigFile() {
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

    ParseCareer();

    ParseSpecialEvents();
    ParseLuckyShotData();
    ParseLuckyShotPrize();
    ParsePromoData();
    ParsePromoExtraData();
    ParsePromoPurchaseLimit();
}

void ConfigurationManager::ParseABTestedTabs() {
    UpdateTiersData();
    ParseBallsBonusDictionary();
    ParseBagsList();
    ParseVideoAds();
    ParseSocialList();
    ParseClientEventTriggers();
    ParseAchievementsList();
    ParseShopSections();
    ParseWhatsNewRules();
    for (auto* kept : {&showNewUserPanel, &freeCoinsBtnOpenDeal, &showExclamationPoint, &collectRewardBalloonIsActive,
                       &adBreakIsEnabled, &newShopEnabled})
        kept->reset();
    abTestedDataReady = true;
}
