// The small sections: general, ad break and social parameters, versions, and what the services read.
#include "analytics/VazizoABTests.h"
#include "app/AssetBundleDownloadsManager.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "config/BuildConfigurationHandling.h"
#include "engine/storage/Settings.h"
#include "match/Vazizo.h"
#include "net/ServerConnection.h"
#include "protocol/abtest_registration.h"
#include "services/ads/VideoAdsData.h"
#include "services/platform/ServicesEnvironments.h"
#include "services/platform/ZazudoVURO.h"
#include "social/chat/BotChatAI.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class CustomizationDownloads : public AssetBundleDownloadsManager {};
DESCRIBE_AS("CustomizationDownloadsManager", CustomizationDownloads, AssetBundleDownloadsManager) {}

class Parameters : public SectionsTest {};

}  // namespace

TEST_F(Parameters, GeneralOnesReachTheirOwners) {
    Read(R"({"generalList": [{"a": 1}, {"careerUnlockLevel": 7, "careerTierPopupAutoOpen": 0, "text": "x", "empty": "",
                             "yes": "TRUE", "grouped": "1,5", "maxPingInactivityTime": 8, "usernameLimitCharacters": "_"}],
             "interstitialsList": [3, {"panelNormalizedAlpha": 0.5}, {"panelNormalizedAlpha": 1}]})");
    ParseGeneralList();
    ParseInterstitialsList();
    EXPECT_EQ(*PlayerData::MORE_UNLOCK_LEVEL, 7);
    EXPECT_EQ(*CareerManager::CAREER_UNLOCK_LEVEL, 7);
    EXPECT_FALSE(*CareerManager::CAREER_TIER_POPUP_AUTO_OPEN);
    EXPECT_EQ(*Vazizo::targetWindowTime, 1.0f);  // not configured
    EXPECT_EQ(GetInt("a", 5), 5);                // the last table counts
    EXPECT_EQ(GetInterstitialsParameter("panelNormalizedAlpha", 0.8f), 0.5f);

    EXPECT_EQ(GetGeneralParameter("text", "y"), "x");
    EXPECT_EQ(GetGeneralParameter("empty", "y"), "y");
    EXPECT_EQ(GetGeneralParameter("missing", "y"), "none");
    EXPECT_TRUE(GetGeneralParameter("yes", false));
    EXPECT_TRUE(GetGeneralParameter("empty", true));
    EXPECT_FALSE(GetGeneralParameter("missing", true));
    EXPECT_EQ(GetFloat("grouped", 0), 15);

    EXPECT_EQ(GetMaxPingInactivityTime(), 8);
    EXPECT_EQ(GetMinPingInactivityTime(), 3);
    EXPECT_TRUE(log.Has("minPingInactivityTime", LogLevel::Warning));
    EXPECT_EQ(GetUsernameLimitCharacters(), "_");
    Read("{}");  // no section at all: everything is at its default
    ParseGeneralList();
    EXPECT_EQ(GetUsernameLimitCharacters(), "_");
    EXPECT_EQ(*CareerManager::CAREER_UNLOCK_LEVEL, 2);
}

TEST_F(Parameters, SwitchesAreKeptOnceThePlayersGroupsAreKnown) {
    Read(R"({"generalList": [{"useNewUserPanel": {"name": "panel", "default": "false", "B": "true"}}]})");
    ParseGeneralList();
    EXPECT_FALSE(NewUserPanelIsEnabled());
    VazizoABTests::Instance().TreatABTestData({{"panel", "B"}});
    ParseABTestedTabs();
    EXPECT_TRUE(NewUserPanelIsEnabled());
    VazizoABTests::Instance().TreatABTestData({});
    EXPECT_TRUE(NewUserPanelIsEnabled());
}

TEST_F(Parameters, SocialOnes) {
    Read(R"({"socialConfig": [{"isFacebookLikeEnabled": "FALSE", "whatsappUrl": 5, "freeGiftDisplayName": ""}],
             "generalList": [{"facebookInviteLoginLevels": "3,5, 10", "noDerisionChat": 4}],
             "botChat": [{"WonEmoticons": "1,2"}, {"LoseEmoticons": 7}]})");
    ParseGeneralList();
    ParseSocialList();
    ParseBotChat();
    EXPECT_FALSE(FacebookLike_GetAreEnabled());
    EXPECT_EQ(GetWhatsappUrl().substr(0, 8), "https://");
    EXPECT_NE(GetFreeGiftDisplayName(), "none");
    EXPECT_EQ(GetFacebookInviteLoginLevels(), (std::vector{3, 5, 10}));
    EXPECT_EQ(NoDerisionChat(), std::vector<int>{});
    EXPECT_EQ(*BotChatAI::wonEmoticons, std::vector<int>{});
    EXPECT_EQ(*BotChatAI::loseEmoticons, std::vector{7});
    EXPECT_EQ(*BotChatAI::botChatProb, 10);
}

TEST_F(Parameters, Services) {
    ZazudoVURO* consent = World::Create("Consent")->AddComponent<ZazudoVURO>();
    Read(R"({"languageList": [{"id": "en", "languageName": "English"}], "lagParams": [{"inputLagMaxRTT": 400}],
             "gdprParams": [{"privacyPolicyPopupRepetitionsMaxTimes": 2}], "credits": [{"main": "us"}],
             "videoAds": [{"id": 1, "type": "freeCoin", "enabled": "true", "prize": 25, "chance": 1, "minDay": 0,
                           "timeFromLast": 60}]})");
    ParseLanguages();
    ParseLagParams();
    ParseGdprParams();
    ParseCredits();
    ParseVideoAds();
    EXPECT_EQ(GetLanguageData("en", "languageName"), "English");
    EXPECT_EQ(GetLanguageData("fa", "languageIcon"), "IR");
    EXPECT_EQ(GetLanguageData("de", "languageIcon"), "");
    EXPECT_EQ(LagParams.InputLagMaxRTT, 400);
    EXPECT_EQ(LagParams.InputLagMinRTT, 300);
    EXPECT_EQ(consent->privacyPolicyParameters.repetitionsMaxTimes, 2);
    EXPECT_EQ(consent->adConsentParameters.repetitionsRequestsInterval, 1);
    EXPECT_EQ(GetCredits("main") + GetCredits("others"), "us");
    EXPECT_EQ(VideoAds_GetRewards(VideoAdsType::freeCoin), 25);
    EXPECT_EQ(VideoAds_GetMaxPerDay(VideoAdsType::freeCoin), 20);
    EXPECT_FALSE(VideoAds_GetAreEnabled(VideoAdsType::lifeRefill));

    Read(R"({"videoAds": [{"id": 1, "type": "freecoin"}]})");
    ParseLanguages();
    EXPECT_EQ(languageDictionary.size(), 9u);
    EXPECT_THROW(ParseVideoAds(), ConfigError);
}

TEST_F(Parameters, ClientVersions) {
    Read(R"({"versionMatrixList": [{"androidVersion": 100}, {"androidVersion": "120"}, {"androidVersion": 150}]})");
    ParseVersionMatrix();
    const std::pair<int, int> ids[] = {{90, 0}, {100, 0}, {130, 1}, {150, 2}, {999, 2}};
    for (auto [version, id] : ids) EXPECT_EQ(GetClientVersionId(version), id) << version;

    // Packages of before version 1 are cleared once; when that fails, the next three runs try again.
    static int clearings;
    struct Run : ConfigurationManager {
        bool ClearContentPackages() override { return ++clearings, false; }
    };
    clearings = 0;
    *ServerConnection::CLIENT_VERSION = 130;
    for (int run = 1; run <= 6; ++run) {
        Run next;
        next.latestConfiguration = latestConfiguration;
        next.ClearBundleVersion = 1;
        next.ParseVersionMatrix();
        next.InitializeClientVersionIds();
        next.InitializeClientVersionIds();  // a second parse of the same run
        EXPECT_EQ(clearings, std::min(run, 4));
    }
    EXPECT_EQ(Settings::Shared().GetInt("k_lstclt_cnf"), 1);
}

TEST_F(Parameters, PackagesFollowRulesForTheDevicesMemory) {
    auto* manager = World::Create("Packages")->AddComponent<CustomizationDownloads>();
    Read(R"({"assetBundleCriteria": [
        {"bundleType": "Customization", "deviceRam": "High", "loadingCriteria": "OnDemand", "unloadingCriteria": "IfFull",
         "unloadValue": 75},
        {"bundleType": "Customization", "deviceRam": "Small", "loadingCriteria": "Never"}]})");
    ParseAssetBundleCriteria();
    EXPECT_EQ(manager->loadRule.loadingCriteria, AssetBundleDownloadsManager::GettingCriteria::OnDemand);
    EXPECT_EQ(manager->unloadRule.fullPercentage, 0.75f);
    EXPECT_EQ(manager->unloadRule.oldTime, -1);
}

TEST_F(Parameters, TheBuildChoosesItsAddresses) {
    BuildConfigurationHandling::SetupConfigs();
    BuildConfigurationData& file = **BuildConfigurationHandling::LatestFileNameData;
    EXPECT_EQ(file.GetCurrentValue(), "latest.txt");
    BuildConfigurationHandling::RestorePredefinedDataSet(BuildConfigurationPredefinedSet::TEST_CONFIG);
    EXPECT_EQ(file.GetCurrentValue(), "latest_live_test.txt");
    EXPECT_EQ((*BuildConfigurationHandling::ConfigurationData)->GetCurrentValue().substr(0, 8), "https://");
    EXPECT_EQ(ServicesEnvironments::GetEnvironment(), ServiceEnvironment::Live);

    file.SetCustomData("mine.txt");
    EXPECT_EQ(file.GetCurrentValue(), "mine.txt");
    EXPECT_EQ(file.GetCurrentKey(), "");
    EXPECT_EQ(Settings::Shared().GetInt("bcd_local_file_name_data_use_custom"), 1);
    EXPECT_FALSE(file.SetKey("unknown"));
    EXPECT_TRUE(file.SetKey("LATEST_LIVE_TEST"));
    EXPECT_EQ(file.LogValueState(), "LATEST_LIVE_TEST: 'latest_live_test.txt'");
}
