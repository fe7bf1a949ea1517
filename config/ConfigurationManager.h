#pragma once
// Owns the remote configuration. At start it reads the built-in files or a newer package, and parses every section into
// tables. The game waits for `dataReady` before it uses the tables and getters below. When the session has told the
// player's groups, the parts that A/B tests change are parsed again; then `abTestedDataReady` is set.
//
// Each section below has its source file, config/sections/ConfigurationManager_<Theme>.cpp, which begins with its parse
// steps.
// - ConfigurationManager_Parse.cpp calls all steps in order.
// - A step replaces its tables with new ones, in the configuration's order. Records and copies of tables that other
//   code keeps are not changed.
// - A step that can't use its data throws a ConfigError; ForEachEntry() adds section and entry. This ends the parse,
//   and the built-in configuration is used instead.
// - Getters never throw. If something isn't configured, they log it once (ReportMissing), and return nullptr, 0 or
//   a default.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "config/ConfigurationValues.h"
#include "config/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/user_info_update.h"

enum class CharacterFilterFlag;
enum class GameType;
enum class ServerCategory;
enum class TargetPart;
enum class TargetType;
enum class VideoAdsType;
struct Achievement;
struct BagData;
struct BallJsonData;
struct CharacterCustomizationJsonData;
struct CostData;
struct CupTypeDescription;
struct CustomizationBotConfiguration;
struct CustomizationItemGroupJsonData;
struct CustomizationItemTypeJsonData;
struct DailyDealConfigDataData;
struct EventNoticeData;
struct FakeProductData;
struct LevelPerceptionConfiguration;
struct LuckyShotData;
struct LuckyShotPrize;
struct OtherProductData;
struct ProductData;
struct ShopSectionData;
struct Skill;
struct SpecialEventDescription;
struct SpecialEventLoopPrizeConfigurationInformations;
struct StadiumConfiguration;
struct StadiumWP;
struct TargetData;
struct TierData;
struct TimedBagData;
struct VideoAdsData;
struct VipPassData;
struct WelcomeBonusData;
struct WhatsNewConfigRulesData;
struct wcPrizeEntryData;
struct OnJsonFileLoadedEventArgs;
struct OnTextFileLoadedEventArgs;
namespace SpinAndWinData {
struct SpinPrize;
struct SpinPrizeProbability;
}  // namespace SpinAndWinData
namespace engine {
class Routine;
class SceneObject;
}  // namespace engine

class ConfigurationManager : public engine::Component, public ConfigurationValues {
public:
    ConfigurationManager();
    ~ConfigurationManager() override;
    static ConfigurationManager* Instance();  // nullptr before OnStart

    // ==== Loading: ConfigurationManager.cpp and ConfigurationManager_Parse.cpp

    static constexpr int DEFAULT_LATEST = 40;  // the version of the built-in files
    static constexpr const char* VALUE_MAP_FILE = "ValueMap.json";
    static constexpr const char* GAME_CONFIG_FILE = "GameConfiguration.json";
    static constexpr const char* LOCALIZATION_FILE = "translations.xml";
    static constexpr const char* TREAT_AB_TEST_FILE = "TreatABTestConfiguration.xml";
    static constexpr const char* SERVER_DOWN_INFO_FILE = "ServerDownInfo.json";

    bool dataReady = false;
    bool abTestedDataReady = false;
    static inline engine::PerRun<bool> IsUploadingConfig;  // while it asks for the latest version or downloads it
    std::shared_ptr<ServerDownInfo> serverDownInfo;        // nullptr until it has been fetched

    // Set by the scene
    std::vector<PromoSystemData> PromoSystems;         // each with a unique id
    engine::Ref<engine::SceneObject> updateConfigGfx;  // shown during a download

    void OnCreate() override;
    void OnStart() override;

    static void InitializeConfigurationFile();
    void CheckConfigurationFile();             // loads the configuration; also when a newer version is announced
    static int GetUsedConfigurationVersion();  // 0: none yet
    static void OverrideUsedConfigurationVersion(int value);
    engine::Routine LoadServerDownInfoFile();
    const std::string& GetTreatABTestRawTextData() const { return treatABTestString; }
    const ConfigTable<std::string, PromoSystemData>& GetJuskPromoSystemData() const { return m_kPromoSystems; }
    static bool IsLocalServer(ServerCategory serverCategory);

    // Files of the data folder
    static bool CheckFileDownloaded(const std::string& fileName);
    static std::string LoadFile(const std::string& fileName);  // empty if there is no such file
    static void SaveFile(const std::string& fileBytes, const std::string& fileName);
    // If there is no file of this name, saves the built-in file `asset` under it.
    static void CheckExistOnDrive(const std::string& asset, const std::string& filename);

    virtual void ProcessConfigFile();  // runs all parse steps
    void ParseABTestedTabs();          // called when the session has told the player's groups

    // ==== Client versions and content packages: _Versions

    void ParseVersionMatrix();
    void InitializeClientVersionIds();
    void ParseAssetBundleCriteria();
    void ParseMaxTimeToWaitForLoadInRamOfItems();

    int ClearBundleVersion = -1;  // the first run of this or a later version clears all packages; negative: never

    virtual bool ClearContentPackages();  // the downloaded ones; false if some could not be deleted

    int GetClientVersionId(int versionId) const;  // the configuration's id for this build number
    int CurrentClientVersionId() const;           // the same for this build
    float GetMaxTimeToWaitForLoadInRamOfItems() const { return maxTimeForLoadInRam; }

    // ==== General parameters and ad breaks: _General

    void ParseGeneralList();
    bool ParseDisableCameraFix() const;
    void ParseInterstitialsList();
    void ParsePromotionPopupCooldownTime();

    Json generalDictionary;
    Json interstitialsDictionary;
    bool DisableCameraFix = false;

    int GetInt(Key id, int defaultValue) const;
    float GetFloat(Key id, float defaultValue) const;
    bool GetBool(Key id) const;
    std::string GetString(Key id) const;  // "none" when it's missing
    int GetGeneralParameter(Key parameter, int defaultValue) const;
    float GetGeneralParameter(Key parameter, float defaultValue) const;
    bool GetGeneralParameter(Key parameter, bool defaultValue) const;                // false when it's missing
    std::string GetGeneralParameter(Key parameter, const char* defaultValue) const;  // "none" when it's missing
    int GetInterstitialsParameter(Key parameter, int defaultValue) const;
    float GetInterstitialsParameter(Key parameter, float defaultValue) const;
    bool GetInterstitialsParameter(Key parameter, bool defaultValue) const;
    int GetInterstitialsTriggerPercent(Key id) const;
    bool AdBreakIsEnabled();

    int GetFakeAvatarIdCharsLimit() const;
    bool IsUpgradeInfoPopupEnabled() const;
    int GetMaxConcurrentImageRequests();
    // Player names are cut at the last occurrence of this text; "none": they aren't cut.
    const std::string& GetUsernameLimitCharacters();
    int GetMaxPingInactivityTime();
    int GetMinPingInactivityTime();
    int GetMaxWaitingForMatching() const;
    float GetRttValueForCompensation() const;
    float GetRttValueForCompensationRemove() const;
    bool IsRealPopulationForced() const;
    bool NewUserPanelIsEnabled();
    bool ExclamationPointOnFooterIsEnabled();
    bool CollectRewardBalloonIsEnabled();

    // ==== Gifts, invitations, rating and chat: _Social

    void ParseSocialList();
    void ParseBotChat();

    Json socialDictionary;

    int GetSocialParameter(Key parameter, int defaultValue) const;
    bool GetSocialParameter(Key parameter, bool defaultValue) const;
    std::string GetSocialParameter(Key parameter, const char* defaultValue) const;
    int GetAbTestedSocialParameter(Key parameter, int defaultValue) const;
    std::string GetFreeGiftUserId() const;
    std::string GetFreeGiftDisplayName() const;
    bool FacebookLike_GetAreEnabled() const;
    std::string FacebookLike_GetFacebookLikePage() const;
    std::string GetWhatsappUrl() const;
    int GetFacebookBonusValue() const;
    std::vector<int> GetFacebookInviteLoginLevels() const;
    std::vector<int> GetFacebookInviteSpamRepeatIntervals() const;
    bool IsInviteFriendPopupEnabled() const;
    int GetInviteFriendPopupLevelMin() const;
    bool IsFacebookInvitePrizePopupEnabled() const;
    bool GetRateIsEnabled() const;
    int GetRateMinGamesWonSinceStart() const;
    int GetRateMinGamesWonSinceLastPopup() const;
    int GetRateMinConnectionTimeSeconds() const;
    int GetRateNumMinimumSessionStarts() const;
    int GetRateMaxPopupsPerVersion() const;
    int GetRateDaysIntervalBeforeAskingAgain() const;
    bool GetRateIntermediatePopupIsEnabledAndroid() const;
    bool GetRateIntermediatePopupIsEnabledIos() const;
    int ChatPhrasesCount() const;
    int BotChatProb() const;
    std::vector<int> NoDerisionChat() const;
    bool NoDerisionChatEnabled() const;
    bool MiniChatEnabled() const;
    bool MiniChatEnabledForFriendsOnly() const;

    // ==== Consent, lag, languages, credits and video ads: _Services

    void ParseLanguages();
    void ParseCredits();
    void ParseVideoAds();
    void ParseLagParams();
    void ParseGdprParams();

    // By language id; each has "countryCode", "languageName" and "languageIcon".
    using LanguageData = engine::OrderedMap<std::string, std::string>;
    engine::OrderedMap<std::string, LanguageData> languageDictionary;
    Json creditsDictionary;
    ConfigTable<VideoAdsType, VideoAdsData> videoAdsDatas;
    LagParamsStruct LagParams;

    const auto& LanguageDictionary() const { return languageDictionary; }
    std::string GetLanguageData(Key langId, Key id) const;  // empty for unknown languages
    bool ParseAreLanguageFlagsEnabled() const;
    std::string GetCredits(Key id) const;
    std::shared_ptr<VideoAdsData> VideoAds_Getdata(VideoAdsType type) const;
    bool VideoAds_GetAreEnabled(VideoAdsType type) const;
    int VideoAds_GetMinPerDay(VideoAdsType type) const;
    int VideoAds_GetMaxPerDay(VideoAdsType type) const;
    int VideoAds_GetRewards(VideoAdsType type) const;

    // ==== Achievements, the "What's new" popup, and events reported to the server: _Achievements

    void ParseAchievementsList();
    void ParseWhatsNewRules();
    void ParseClientEventTriggers();

    std::optional<std::vector<std::shared_ptr<Achievement>>> parsedAchiList;
    std::shared_ptr<WhatsNewConfigRulesData> whatsNewRulesData;
    static inline engine::PerRun<bool> achievementsManagerInitialized;
    static inline engine::PerRun<bool> WHATSNEW_RULES_PARSE_NEEDED;

    const std::vector<std::shared_ptr<Achievement>>& GetParsedAchiList();
    static void TryInitializeAchievementsManager();
    static bool ShouldSkipNativeAchievementsInit();
    static std::vector<std::string> ParseAndroidAchievementsIds(const std::vector<std::string>& androidIdsByLevel,
                                                                int numberOfLevels);
    std::shared_ptr<WhatsNewConfigRulesData> GetWhatsNewRules();

    // ==== Products, upgrades, placeholders and packs: _Products

    void ParseOtherProductsList();
    void ParseProductsList();
    void ParseProductsPlaceholder();
    void ParseExtraProductslList();

    ConfigTable<std::string, ProductData> productsDictionary;               // by purchase id
    ConfigTable<int, OtherProductData> otherProductsDictionary;             // by id
    ConfigTable<int, OtherProductData> otherProductsDictionaryByProductId;  // the first record with each product id
    ConfigTable<int, FakeProductData> productsPlaceholderDictionary;
    std::vector<std::string> extraProductsList;                     // ids of packs
    engine::OrderedMap<std::string, Json> extraProductsDictionary;  // the packs as configured

    std::shared_ptr<ProductData> GetProductInfo(const std::string& id) const;  // a copy if a price bracket applies
    std::shared_ptr<ProductData> GetProductInfo(int productId) const;
    CostData GetProductCost(Key productId) const;  // by purchase id; ignores price brackets
    std::string GetPromoType(Key promopurchaseId) const;
    std::shared_ptr<OtherProductData> GetOtherProductInfo(int id) const;
    std::shared_ptr<OtherProductData> GetOtherProductInfoByProductId(int id) const;
    std::shared_ptr<FakeProductData> GetProductPlaceholderInfo(int productId) const;
    bool IsPackPurchase(Key purchaseId) const;
    const std::vector<std::string>& GetPromoList() const { return extraProductsList; }
    Json GetExtraProductsData(Key id) const;
    std::string GetExtraProductsData(Key id, Key dataId) const;
    int GetPromoBundleNumber(Key id) const;
    int GetUpgradeCashReward() const;

    // ==== Bag prices that rise with purchases: _BagPrices

    void ParseIncrementalPrices();

    // By product id, then by price group.
    engine::OrderedMap<int, engine::OrderedMap<std::string, std::vector<IncrementalPriceData>>> incrementalPriceDatas;

    uint32_t GetIncrementalPriceBracketValue(int productId) const;  // number of purchases that selects the price
    bool GetIncrementalPriceData(int productId, uint32_t bracketValue,
                                 IncrementalPriceData& incrementalPriceData) const;

    // ==== Shop sections and switches: _Shop

    void ParseShopSections();

    std::vector<std::shared_ptr<ShopSectionData>> shopSectionsList;

    std::shared_ptr<ShopSectionData> GetShopSection(int index) const;
    const std::vector<std::shared_ptr<ShopSectionData>>& GetAllShopSections() const { return shopSectionsList; }
    bool IsNewShopEnabled();
    bool DailyDealsSectionOpenedByFreeCoinsBtnIsEnabled();

    // ==== Promotions and what packs grant: _Promotions

    void ParsePom();
    void ParsePromoData();
    void ParsePromoExtraData();
    void ParsePromoPurchaseLimit();

    engine::OrderedMap<std::string, Json> promoDictionary;

    int GetPromoLevelMin(Key promoId) const;
    int GetPromoLevelMax(Key promoId) const;
    int GetPromoDuration(Key promoId) const;  // seconds
    int GetPromoDiscountValue(Key promoId) const;
    std::string GetPromoRewardTriggers(Key promoId) const;
    bool IsPromoActive(Key promoId) const;
    std::string GetPromoBundleId(Key promoId) const;
    const ConfigTable<std::string, PromoSystemData>& GetMcPromoSystemData() const { return m_kPromoSystems; }
    bool PomPromosEnabled() const;
    int GetPromotionPopUpCooldownTime() const { return promotionPopupCooldownTime; }  // seconds of game time
    std::vector<Json> ParsePomRewardTable(Key tableName, Key pomId) const;
    std::vector<vazizo::user_info_update> GetPromoPackItem(const std::string& purchaseId) const;
    static vazizo::user_info_update getUserInfoUpdate(int id, int amount, vazizo::user_info_update::type_enum type);
    int GetNumberPromoEquipOwned(Key promotionId) const;  // how many of the pack's products the player owns

    // ==== Welcome bonus and daily deals: _Deals

    void ParseWelcomeBonus();
    void ParseDailyDealsData();

    ConfigTable<int, WelcomeBonusData> welcomeBonusData;
    ConfigTable<std::string, DailyDealConfigDataData> dailyDealsConfigData;

    std::optional<WelcomeBonusData> GetWelcomeBonusDataById(int id);
    std::shared_ptr<DailyDealConfigDataData> GetDailyDealDataById(Key id);

    // ==== Leaderboards: leagues, ranks and prizes: _Leagues

    void ParseLeagueData();
    void ParseLeaderboardPrizes();
    void ParseSeasonalCountryLeaderboard();

    engine::OrderedMap<int, Json> leaguesDictionary;
    engine::OrderedMap<std::string, Json> leaderboardPrizeDictionary;
    std::optional<std::vector<std::string>> seasonalCountryLeaderboard;  // country codes

    int GetLeagueLevelRangeMin(int leagueIdx) const;
    int GetLeagueLevelRangeMax(int leagueIdx) const;
    int GetLeagueIdFromLevel(int level) const;
    std::string GetUserRank(int level) const;
    std::string GetPlayerRank() const;
    std::string GetPlayerRankEn() const;

    // `step` is 1 to 4. The type is true for cash, false for coins.
    int GetLeaderboardPrizeAmount(Key name, Key prizeName) const;
    bool GetLeaderboardPrizeType(Key name, Key prizeTypeName) const;
    int GetLeaderboardPrizePlacementMin(Key name, int step) const;
    int GetLeaderboardPrizePlacementMax(Key name, int step) const;
    static std::string GetLeaderboardPrizeName(int step);
    static std::string GetLeaderboardPrizeTypeName(int step);
    static std::string GetLeaderboardPrizeBracketName(int step);
    int GetLeaderboardWorldPrizeAmount(int step) const;
    bool GetLeaderboardWorldPrizeType(int step) const;
    int GetLeaderboardWorldPrizePlacementMin(int step) const;
    int GetLeaderboardWorldPrizePlacementMax(int step) const;
    int GetLeaderboardCountryPrizeAmount(int step) const;
    bool GetLeaderboardCountryPrizeType(int step) const;
    int GetLeaderboardCountryPrizePlacementMin(int step) const;
    int GetLeaderboardCountryPrizePlacementMax(int step) const;
    int GetLeaderboardFriendsPrizeAmount(int step) const;
    bool GetLeaderboardFriendsPrizeType(int step) const;
    int GetLeaderboardFriendsPrizePlacementMin(int step) const;
    int GetLeaderboardFriendsPrizePlacementMax(int step) const;
    int GetLeaderboardLeaguePrizeAmount(int leagueIdx, int step) const;
    bool GetLeaderboardLeaguePrizeType(int leagueIdx, int step) const;
    int GetLeaderboardLeaguePrizePlacementMin(int leagueIdx, int step) const;
    int GetLeaderboardLeaguePrizePlacementMax(int leagueIdx, int step) const;
    bool IsLeaderboardWorldEnabled() const;
    bool IsLeaderboardFriendsEnabled() const;

    // Adds the countries without points to the response's list.
    std::vector<vazizo::leaderboard_country_entry>& GetSeasonalCountryLeaderboard(
        vazizo::seasonal_leaderboard_response& data, const vazizo::leaderboard_country_entry*& userCountry,
        int& realPlayerCountryRank);
    std::vector<wcPrizeEntryData> GetSeasonalLeadeboardPrize(int id) const;

    // ==== Bags: _Bags

    void ParseBagsList();

    ConfigTable<int, BagData> bagsDictionary;
    ConfigTable<int, TimedBagData> timedBagsDictionary;

    std::shared_ptr<BagData> GetBagInfo(int productId) const;
    std::shared_ptr<BagData> GetBagInfo(BagCategory bagCategory) const;  // the last one of that category
    std::shared_ptr<TimedBagData> GetTimedBagInfo(int bagId) const;
    int GetTimedBagItemsNumber(BagCategory bagCategory) const;
    bool AnotherBagButtonIsEnabled();
    OpeningPriorityCriteria GetAllBagsPriorityOrder();
    bool TimedBagsInCareer() const;
    int TimedBagsFrequencyPerVictory() const;
    std::string GetLevelUpBagPrize(int playerLevel) const;

    // ==== Balls: _Balls

    void ParseBallPropertiesList();
    void ParseBallsBonusDictionary();

    ConfigTable<int, BallJsonData> ballsJsonsDictionary;

    void InitializeBallmanager();

    // ==== Customization: _Customization

    void ParseCustomizationList();

    // Sub-steps. If several items have the same id, or templates the same name, the first is used.
    using CustomizationTemplates = engine::OrderedMap<std::string, CharacterCustomizationJsonData>;
    using CustomizationItems = ConfigTable<int, CharacterCustomizationJsonData>;
    void ParseCustomizationTemplates(Key section, CustomizationTemplates& templates) const;
    void ParseCustomizationItemsFromList(Key section, CustomizationItems& items,
                                         const CustomizationTemplates& templates);
    void ReadBotConfigurationData(const Json& entry, CustomizationBotConfiguration& rule) const;

    CustomizationItems customItemDict;
    ConfigTable<int, CustomizationItemTypeJsonData> customItemTypeDict;
    ConfigTable<int, CustomizationItemGroupJsonData> cusomItemGroupDict;
    ConfigTable<int, CustomizationBotConfiguration> botConfigurationData;

    void InitializeCharacterCustomizationManager();

    // ==== Official kits: _OfficialKits

    void ParseOfficialKits();

    static bool OfficialKitsShopEnabled();
    // Adds the pieces of the kit that this purchase sells to `updates`.
    void EnsureOfficialKitItemsGranted(Key purchaseId, std::vector<vazizo::user_info_update>& updates,
                                       bool grantToPlayer);

    // ==== The wheel: _Wheel

    void ParseSpinPrizes();
    void ParseSpinPrizesProbability();

    std::vector<SpinAndWinData::SpinPrize> spinPrizes, spinPrizesFree;
    ConfigTable<int, SpinAndWinData::SpinPrizeProbability> spinPrizeProbabilities, spinPrizeProbabilitiesFree;

    const std::vector<SpinAndWinData::SpinPrize>& GetSpinPrizes() const { return spinPrizes; }
    const std::vector<SpinAndWinData::SpinPrize>& GetSpinPrizesFree() const { return spinPrizesFree; }
    // By category. The wheel stores its drawn values in these records.
    const auto& GetSpinPrizeProbabilities() const { return spinPrizeProbabilities; }
    const auto& GetSpinPrizeProbabilitiesFree() const { return spinPrizeProbabilitiesFree; }
    int SpinPrizeMaxCat() const { return spinPrizeMaxCat; }
    int SpinPrizeFreeMaxCat() const { return spinPrizeFreeMaxCat; }
    int WheelItemOnFirstSectionRandomMin() const { return wheelItemOnFirstSectionRandomMin; }
    int WheelItemOnFirstSectionRandomMax() const { return wheelItemOnFirstSectionRandomMax; }
    int WheelItemOnFirstSectionFreeRandomMin() const { return wheelItemOnFirstSectionFreeRandomMin; }
    int WheelItemOnFirstSectionFreeRandomMax() const { return wheelItemOnFirstSectionFreeRandomMax; }
    bool ShowGoldSpinPrice() const;
    bool SpinAndWinIsEnabled() const;

    // ==== Special events: _Events

    void ParseSpecialEvents();

    ConfigTable<int, SpecialEventDescription> eventsData;
    ConfigTable<std::string, CupTypeDescription> cupTypesData;

    const ConfigTable<int, SpecialEventDescription>& GetParsedSpecialEventsData() const { return eventsData; }
    const ConfigTable<std::string, CupTypeDescription>& GetParsedCupTypesData() const { return cupTypesData; }
    std::vector<SpecialEventLoopPrizeConfigurationInformations> GetAllPossibleSpecialEventLoopPrizes(
        Key rewardId) const;
    std::vector<std::shared_ptr<EventNoticeData>> GetSpecialEventsNotices(int eventId) const;
    ConfigTable<std::string, VipPassData> GetVipPassData() const;

    // ==== The lucky shot: _LuckyShot

    void ParseLuckyShotData();
    void ParseLuckyShotPrize();

    ConfigTable<int, LuckyShotData> luckyShotDataById;
    ConfigTable<int, LuckyShotPrize> luckyShotPrizeById;

    std::optional<LuckyShotData> GetLuckyShotDataById(int id) const;
    std::shared_ptr<LuckyShotPrize> GetLuckyShotPrizeById(int id) const;
    bool LuckyShotIsEnabled() const { return false; }

    // ==== The career: _Career

    void ParseCareer();
    void ParseCareerSnapsPackages();

    engine::OrderedMap<std::string, std::string> careerSnapsPackages;  // package that has each snapshot's sprite

    std::string GetCareerSnapPackageName(Key snapName) const;
    const engine::OrderedMap<std::string, std::string>& GetAllCareerSnapPackagesDict() const {
        return careerSnapsPackages;
    }
    void ParseEndlessInfiniteMatchesForCareer(bool& endlessInfiniteMatchesAreEnabled,
                                              int& endlessInfiniteMatchesProductId) const;

    // ==== Tiers: _Tiers

    void ParseCostAndWinningsList();
    void UpdateTiersData();  // changes the records in place: all code sees the fees and prizes of the player's group

    ConfigTable<int, TierData> tiersData;

    std::string GetTierName(int tierId) const;  // name of the scene in which it is played
    float GetMaxExitTierTime() const;
    bool ShowPlayerLevelInMatchMaking() const;

    // ==== Levels: _Levels

    void ParseProgressionList();

    engine::OrderedMap<int, Json> progressDictionary;  // by level

    int LastLevel() const;
    int GetXPToNextLevel() const;  // from the player's level
    int GetXPToNextLevel(int level) const;
    int GetLevelUpGoldPrize(int playerLevel) const;  // cash, in spite of its name, for completing that level
    int GetLevelUpCashPrize(int playerLevel) const;  // coins, in spite of its name, for completing that level
    int GetAttackerDefenderUnlockLevel() const { return 0; }
    LevelPerceptionConfiguration ParseLevelPerceptionConfiguration() const;

    // ==== Stadiums, scenes and weather: _Stadiums

    void ParseWeatherFallbacks();
    std::optional<std::vector<std::shared_ptr<StadiumConfiguration>>> ParseStadiumConfigs();
    // By chapter id, or special event's id.
    engine::OrderedMap<int, std::vector<StadiumWP>> ParseStadiumWeatherConfiguration() const;

    std::vector<std::pair<std::string, int>> GetStadiumScenesChance(int id) const;  // scenes and their weights
    std::string GetWeightedRandomSceneForStadium(int id, const std::string& defaultScene) const;

    // ==== Tuning of the match: _Match

    void ParseSkills();
    void ParseTargets();
    void ParseAISkills();
    void ParseWalls();  // called by the wall manager when it starts

    // Read from the entry of one difficulty level
    float ExtractAISkill(const Json& level, Key name, float defaultValue) const;
    std::vector<float> ExtractAISkill(const Json& level, Key name, std::vector<float> defaultValue) const;

    std::vector<std::shared_ptr<Skill>> skillList;
    ConfigTable<TargetType, TargetData> targetsDictionary;
    // By difficulty.
    ConfigTable<std::string, AISkillsStrikerSR> AISkillsStrikerSR_Dictionary;
    ConfigTable<std::string, AISkillsStrikerFK> AISkillsStrikerFK_Dictionary;
    ConfigTable<std::string, AISkillsGoalkeeper> AISkillsGoalkeeper_Dictionary;

    const std::vector<std::shared_ptr<Skill>>& getSkillList() const { return skillList; }
    AISkillsStrikerSR GetAISkillsStrikerSR(Key skillLevel) const;
    AISkillsStrikerFK GetAISkillsStrikerFK(Key skillLevel) const;
    float GetAISkillsGoalkeeper(Key skillLevel) const;  // probability of a save
    int GetTargetPoints(TargetType type, TargetPart part) const;
    void SetTargetPoints(TargetType type, TargetPart part, int points);
    float GetParsedHeightForDirectShot(GameType gameType) const;
    float GetBotReplayChance(bool shouldCatch);
    int GetBotNameRandomMin() const;
    int GetBotNameRandomMax() const;
    bool FlawLessBounceCheck() const;
    int FlawLessBounceCheckCount() const;

private:
    // Logs, once for each text, that something isn't configured.
    void ReportMissing(const std::string& what) const;
    // A required general parameter; `otherwise` if it is missing.
    int NeededInt(Key param, int otherwise) const;
    int NeededInt(Key param, const Json* table, const std::string& owner) const;  // of another table; 0 if missing
    std::vector<int> WholeNumbers(Key param) const;  // a general parameter with a list of numbers; skips invalid parts
    // A switch that an A/B test may change. Its value is fixed once the player's groups are known.
    bool KeptSwitch(std::optional<bool>& kept, Key param, const Json& dictionary);
    // Runs a parse step on its own, and logs its error.
    void Try(void (ConfigurationManager::*step)());
    // True if this client has at least the version that the entry requires.
    bool IsNewEnough(const Json& entry, Key minimum = "minClientVersion") const;
    // Collects the names of content packages, each once, and requests them. The manager is also told of an empty list.
    static void AddPackage(std::vector<std::string>& packages, const std::string& package);
    static void RequestPackages(Key manager, const std::vector<std::string>& packages);

    mutable std::vector<std::string> reported_;
    std::vector<std::string> customizationAssetBundlePackNames;  // for items and balls

    // Loading
    engine::Routine CheckLatestVersion();
    void Download(int version);
    bool CheckMissingFiles() const;
    std::vector<std::string> FileNames() const;
    void ProceedWithoutDownloading(bool forceSaveFile);
    void LoadConfigFilesInRAM();
    void OnOnUpdateSuccess();
    void OnOnUpdateFailed();
    void OnOnJsonFileLoaded(const OnJsonFileLoadedEventArgs& e);
    void OnOnTextFileLoaded(const OnTextFileLoadedEventArgs& e);
    void ResetFilesDownloadState();
    bool ConfigurationFilesAreReady() const;  // all files have been read, successfully or not
    bool AreThereErrorsInConfigurationFiles() const;
    bool IsPromo(Key id) const;  // id or file name of a promotion system
    bool DownloadedAllPromoSystems() const;
    bool ThereArePromoErrors() const;
    void CheckAndGoToParsing();
    void FallBack();
    void FinishLoading();

    ConfigTable<std::string, PromoSystemData> m_kPromoSystems;
    std::string treatABTestString;
    int latestConfigVersion = DEFAULT_LATEST;  // version in use; stored after a successful parse
    bool newDownload = false;                  // the files have just been replaced
    bool isUnderWay_ = false;
    bool checkAgain_ = false;  // CheckConfigurationFile was called again while loading
    bool usesBuiltInFiles_ = false;
    struct {
        bool Downloaded = false;  // the file has been read; Error tells the result
        bool Error = false;
    } valueMap_, gameConfig_, treatABTest_;
    Json loadedValueMap_, loadedConfiguration_;  // kept until all files have been read

    // _Versions
    std::vector<int> versionMatrixList;  // build numbers, ascending; the index is the client version id
    int latestClientVersion = -1;        // client version id of the last run
    int currentClientVersion = -1;
    bool firstBundleCrearAttempt = true;
    float maxTimeForLoadInRam = 0;

    // _General
    float heightForDirectShotSR = 0.53f;
    float heightForDirectShotFK = 0.36f;
    int promotionPopupCooldownTime = 0;
    int maxConcurrentImageRequests = -1;
    std::string usernameLimitCharacters;
    std::optional<int> getMaxPingInactivityTime, getMinPingInactivityTime;
    std::optional<bool> adBreakIsEnabled, showNewUserPanel, showExclamationPoint, collectRewardBalloonIsActive;

    // _Shop and _Bags
    std::optional<bool> newShopEnabled, freeCoinsBtnOpenDeal;
    std::optional<bool> anotherBagButtonIsEnabled;
    std::optional<OpeningPriorityCriteria> allBagsPriorityOrder;

    // _Customization
    void ReadCustomizationItem(const Json& entry, bool hasTemplate, CharacterCustomizationJsonData& item) const;
    CharacterFilterFlag ReadCharacterMask(const Json& entry) const;

    // _Events
    template <class Event>
    void ParseEvents(Key section);

    // _Tiers
    void ParseTiers(bool parseComingSoon);  // only the tiers that are coming soon, or only the others
    void ParseTierData(const Json& entry, TierData& tier) const;

    // _Levels
    static int PlayerLevel();

    // _Career
    std::vector<std::string> CareerStageSections() const;

    // _Leagues
    std::string GetRankTextId(int level) const;
    std::string GetLeagueName(int leagueIdx) const;  // also the key of its prizes in leaderboardPrizeDictionary

    // _Promotions
    const Json& Promotion(Key promoId) const;                                   // null if it is unknown
    std::vector<vazizo::user_info_update> GetBundleProducts(Key packId) const;  // in the order of their numbers

    // _Wheel
    int spinPrizeMaxCat = -1, spinPrizeFreeMaxCat = -1;
    int wheelItemOnFirstSectionRandomMin = 2, wheelItemOnFirstSectionRandomMax = 3;
    int wheelItemOnFirstSectionFreeRandomMin = 2, wheelItemOnFirstSectionFreeRandomMax = 3;

    // _Match
    float botReplayChanceBase = -1, botReplayChanceIncremented = -1;
};
