// The configuration that comes with the game, read as the game reads it.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "app/LocalizationManager.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "customization/types.h"
#include "economy/bags/BagData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/goods/CostData.h"
#include "economy/timedbags/TimedBagData.h"
#include "engine/animation/Clip.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/TemporaryData.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"

using namespace engine;

namespace {

struct Column {
    const char* section;
    const char* name;
};

// File and line of the first row with the value, in the format of a compiler's messages.
std::string PlaceOf(const Column& column, const std::string& value) {
    for (const auto& entry : std::filesystem::directory_iterator(Content::Folder() + "/configuration")) {
        std::ifstream table(entry.path());
        bool inside = false;
        std::string line;
        for (int number = 1; entry.path().extension() == ".table" && std::getline(table, line); ++number) {
            if (line.starts_with('[')) inside = line.starts_with(Str("[", column.section, "]"));
            std::vector<std::string> words = Split(Replace(Replace(line, ",", " "), "\"", " "), ' ');
            if (inside && std::ranges::count(words, value))
                return Str("configuration/", entry.path().filename().string(), ":", number, ": ", column.name, " ",
                           value);
        }
    }
    return Str(column.section, ".", column.name, " ", value);
}

// The values that each event gives to the achievements' scripts, according to their README.
std::map<std::string, std::vector<std::string>> ToldByEvents() {
    const std::regex quoted("`(\\w+)`");
    std::map<std::string, std::vector<std::string>> told;
    std::ifstream page(Content::Folder() + "/../progression/achievements/README.md");
    for (std::string row; std::getline(page, row);) {
        std::sregex_iterator name(row.begin(), row.end(), quoted), end;
        if (!row.starts_with("| `") || name == end) continue;
        std::vector<std::string>& values = told[(*name)[1]];
        while (++name != end) values.push_back((*name)[1]);
    }
    return told;
}

class BuiltInConfiguration : public ::testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(World::LoadSceneNow("preloader"));
        configuration = World::FindFirst<ConfigurationManager>();
        ASSERT_TRUE(configuration);
        for (int frame = 0; frame < 10 && !configuration->dataReady; ++frame) {
            Workers::WaitForAll();
            world.Run(0.02);
        }
        ASSERT_TRUE(configuration->dataReady);
        configuration->ParseABTestedTabs();
    }

    // All values of all entries; lists are split.
    std::vector<std::string> ValuesOf(const Column& column) const {
        std::vector<std::string> values;
        for (const Json& entry : configuration->latestConfiguration[column.section].List()) {
            for (std::string& value : Split(entry[column.name]["_value"].Text(), ',')) {
                if (!value.empty()) values.push_back(std::move(value));
            }
        }
        EXPECT_FALSE(values.empty()) << column.section << "." << column.name;
        return values;
    }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    ConfigurationManager* configuration = nullptr;
};

TEST_F(BuiltInConfiguration, IsReadWithoutComplaint) {
    EXPECT_EQ(log.Lines(LogLevel::Warning), std::vector<std::string>());
    // The managers that use it are filled too.
    EXPECT_EQ(CareerManager::Instance()->GetCareerMaxChapterID(), 8);
    EXPECT_EQ(AchievementsManager::Instance()->GetAchievementsListCopy(true).size(),
              configuration->GetParsedAchiList().size());
}

TEST_F(BuiltInConfiguration, EntriesNameOthersThatExist) {
    struct {
        Column from;
        Column to;
        std::vector<std::string> others = {};  // other values that are valid
    } references[] = {
        {{"playerMatchesList", "stadiumId"}, {"stadiumConfig", "id"}},
        {{"luckyShotData", "stadiumId"}, {"stadiumConfig", "id"}},
        {{"careerChapterUI", "id"}, {"careerChaptersList", "id"}},
        {{"careerChapterUI", "ConfigurationId"}, {"stadiumConfig", "id"}},
        {{"careerStagesList", "chapterId"}, {"careerChapterUI", "id"}},
        {{"careerStagesList", "botDiff"}, {"AISkillsStrikerSR", "skillLevel"}},
        {{"careerStagesList", "botDiff"}, {"AISkillsStrikerFK", "skillLevel"}},
        {{"careerStagesList", "botDiff"}, {"AISkillsGoalkeeper", "skillLevel"}},
        {{"careerStagesList", "prizeID"}, {"careerRewardsList", "id"}},
        {{"weatherCareer", "chapterId"}, {"careerChaptersList", "id"}},
        {{"ballsList", "purchaseId"}, {"purchasesOtherList", "id"}},
        {{"skillsList", "id"}, {"purchasesOtherList", "productId"}},
        {{"customizationItemTemplates", "type"}, {"customizationItemType", "id"}},
        {{"customizationItemTemplates", "group"}, {"customizationItemGroup", "id"}},
        {{"customizationList", "templateName"}, {"customizationItemTemplates", "templateName"}},
        {{"customizationItemType", "fallBack"}, {"customizationList", "id"}, {"-1"}},
        {{"customizationItemGroup", "defaultItemId"}, {"customizationList", "id"}, {"-1"}},
        {{"customizationPlayerConfig", "excludedTypeTags"}, {"customizationItemType", "typeTag"}},
        {{"purchasesList", "shopSection"}, {"shopSections", "sectionID"}},
        {{"purchasesExtraProducts", "id"}, {"purchasesList", "id"}},
        {{"luckyShotPrizes", "PrizesType"}, {"timedBagsList", "id"}, {"coins", "cash"}},
        {{"xpProgressionList", "bagAward"}, {"bagsList", "itemsType"}, {"none"}},
        {{"leaguesList", "name"}, {"leaderboardsPrizesBonus", "name"}},
    };
    for (const auto& [from, to, others] : references) {
        std::vector<std::string> known = ValuesOf(to);
        known.insert(known.end(), others.begin(), others.end());
        for (const std::string& value : ValuesOf(from)) {
            EXPECT_TRUE(std::ranges::count(known, value)) << PlaceOf(from, value) << " is not in " << to.section;
        }
    }
    for (const std::string& scene : ValuesOf({"playerMatchesList", "level"}))
        EXPECT_TRUE(Files::IsFile(Str(Content::Folder(), "/scenes/", scene, ".xml"))) << scene;
}

TEST_F(BuiltInConfiguration, PacksHoldGoodsThatExist) {
    std::vector<std::string> known;
    for (Column goods : {Column{"purchasesList", "productId"},
                         {"ballsList", "quantityId"},
                         {"skillsList", "quantityId"},
                         {"customizationList", "id"}})
        std::ranges::move(ValuesOf(goods), std::back_inserter(known));
    for (const char* place : {"bundleProductID1", "bundleProductID2", "bundleProductID3"})
        for (const std::string& id : ValuesOf({"purchasesExtraProducts", place}))
            EXPECT_TRUE(std::ranges::count(known, id)) << place << " " << id;
}

TEST_F(BuiltInConfiguration, NamesHaveTexts) {
    struct {
        Column column;
        std::string key;  // % is replaced by the name, and # by a number with two digits
    } texts[] = {
        {{"ballsList", "tag"}, "%"},
        {{"skillsList", "title"}, "%"},
        {{"skillsList", "desc"}, "%"},
        {{"achievementsList", "titleTag"}, "%"},
        {{"achievementsList", "descriptionTag"}, "%"},
        {{"achievementsList", "descriptionTag"}, "%_single"},
        {{"careerChapterUI", "chapterName"}, "%"},
        {{"careerChapterUI", "textUiId"}, "%"},
        {{"careerStagesList", "infoTitleId"}, "%"},
        {{"careerStagesList", "infoDescrId"}, "%"},
        {{"shopSections", "sectionName"}, "%"},
        {{"shopSections", "sectionDescription"}, "%"},
        {{"newShopDeal", "title_id"}, "%"},
        {{"newShopDeal", "text_id"}, "%"},
        {{"playerMatchesList", "name"}, "%_rules"},
        {{"playerMatchesList", "tierId"}, "tier_item_title_long_%"},
        {{"xpProgressionList", "rankingID"}, "rank_#_tag"},
        {{"leaguesList", "id"}, "ranking_league_cat_#"},
    };
    const auto* translations = LocalizationManager::Instance();
    for (const auto& [column, key] : texts) {
        for (const std::string& name : ValuesOf(column)) {
            std::string text = Replace(Replace(key, "%", name), "#", name.size() == 1 ? "0" + name : name);
            EXPECT_NE(translations->GetLocaleString(text), text) << PlaceOf(column, name);
        }
    }
}

// A mistake in a script stops it without a message.
TEST_F(BuiltInConfiguration, EveryAchievementCanCount) {
    auto told = ToldByEvents();
    Random random(1);
    for (const auto& achievement : AchievementsManager::Instance()->GetAchievementsListCopy(true)) {
        for (int tries = 0; tries < 1000 && achievement->LocalStep() == 0; ++tries) {
            JsonObject event;
            for (const std::string& value : told[achievement->ActionType]) event.Set(value, random.Range(0, 3));
            achievement->Compute(event);
        }
        EXPECT_GT(achievement->LocalStep(), 0)
            << PlaceOf({"achievementsList", "titleTag"}, achievement->TagTitle) << ": " << achievement->ActionData;
    }
    const std::vector<std::string> levels = ValuesOf({"achievementsList", "levelIds"});
    EXPECT_EQ(std::set(levels.begin(), levels.end()).size(), levels.size()) << "two achievements share a level";
}

TEST_F(BuiltInConfiguration, StagesCanBePlayedInTheirOrder) {
    std::vector<std::string> tiers = ValuesOf({"playerMatchesList", "id"});
    int stages = 0, medals = 0;
    const Json& chapters = configuration->latestConfiguration["careerChaptersList"];
    for (const Json& stage : configuration->latestConfiguration["careerStagesList"].List()) {
        EXPECT_EQ(configuration->RequiredInt("id", stage), ++stages);
        const Json& chapter = chapters.List()[configuration->RequiredInt("chapterId", stage) - 1];
        EXPECT_LE(configuration->RequiredInt("requiredMedals", chapter), medals) << "stage " << stages;
        medals += 3;

        Json play;
        ASSERT_TRUE(ParseJson(stage["gamePlayJson"]["_value"].Text(), play)) << "stage " << stages;
        if (stage["stageType"]["_value"].Text() == "multi") {
            EXPECT_TRUE(std::ranges::count(tiers, Str(play["tierId"].Integer()))) << "stage " << stages;
        } else {
            EXPECT_TRUE(play["type"].IsText()) << "stage " << stages;
            for (const std::string& way : Split(play["targetsPattern"].Text(), ','))
                EXPECT_TRUE(way.empty() || Clip::Exists("Targets/" + way)) << "stage " << stages << ": " << way;
        }
    }
    EXPECT_GE(stages, 60);
}

TEST_F(BuiltInConfiguration, TiersAreWhatTutorialAndMenuTakeThemFor) {
    const auto& tiers = configuration->tiersData;
    EXPECT_EQ(tiers.Get(1)->gameplayType, GameplayTypes::TargetRace);
    EXPECT_EQ(tiers.Get(4)->gameplayType, GameplayTypes::Penaltykick);
    EXPECT_EQ(tiers.Get(5)->gameplayType, GameplayTypes::Penaltykick);
    EXPECT_EQ(tiers.Get(1)->levelLock, 1);
    EXPECT_EQ(tiers.Get(5)->levelLock, 1);
    for (const auto& [id, tier] : tiers) {
        EXPECT_GE(tier->entryFee, tiers.Get(tier->gameplayType == GameplayTypes::TargetRace ? 1 : 5)->entryFee) << id;
        EXPECT_GT(tier->entryFee, 0) << id;
    }
    // A win without a medal would be counted as a loss.
    for (const auto& [id, stage] : CareerManager::Instance()->StagesData()) {
        if (stage->stageType != CareerStageTypes::multi) continue;
        ASSERT_EQ(stage->StarsDataList.size(), 3u) << id;
        EXPECT_EQ(stage->StarsDataList[0].value, 0) << id;
        bool isRace = tiers.Get(stage->multiPlayerTierId)->gameplayType == GameplayTypes::TargetRace;
        EXPECT_EQ(stage->infoTitleId, isRace ? "career_race" : "career_kicks") << id;
    }
}

TEST_F(BuiltInConfiguration, RewardsFitTheScreensThatShowThem) {
    for (const auto& [id, bag] : configuration->bagsDictionary) EXPECT_EQ(bag->ItemNumber, 4) << id;
    int coinsBefore = 0;
    for (const auto& [id, bag] : configuration->timedBagsDictionary) {
        EXPECT_EQ(bag->ItemNumber, configuration->GetTimedBagItemsNumber(bag->Category)) << id;
        EXPECT_LE(bag->ItemNumber, 4) << id;
        EXPECT_EQ(std::stoi(bag->cardsPrizeDesc), bag->ItemNumber - 1 - (bag->cashPrizeDesc != "0")) << id;
        EXPECT_EQ(bag->TimeMax * bag->OpenPricePerTime % bag->TimePerPrice, 0) << id;
        if (bag->Category == BagCategory::tutorial) continue;
        EXPECT_GT(std::stoi(bag->coinsPrizeDesc), coinsBefore) << id;
        coinsBefore = std::stoi(bag->coinsPrizeDesc);
    }
    for (int level = 1; configuration->GetXPToNextLevel(level) > 0; ++level)
        EXPECT_NE(configuration->GetLevelUpGoldPrize(level) > 0, configuration->GetLevelUpCashPrize(level) > 0)
            << level;
    EXPECT_EQ(configuration->GetProductCost("try_again_refill").cost, 5);  // as the panel says
}

// What new profiles wear.
TEST_F(BuiltInConfiguration, FirstClothesExist) {
    std::pair<CharacterFilterFlag, const char*> outfits[] = {
        {CharacterFilterFlag::ManStriker, "1,105,600,800,902,1102"},
        {CharacterFilterFlag::ManGoalkeeper, "2,105,502,807,903,1105,1400,2000"},
        {CharacterFilterFlag::WomanStriker, "7,235,600,800,1102,902"},
        {CharacterFilterFlag::WomanGoalkeeper, "7,237,502,807,1105,903,1400"},
    };
    for (const auto& [character, outfit] : outfits) {
        for (const std::string& id : Split(outfit, ',')) {
            auto item = configuration->customItemDict.Get(std::stoi(id));
            ASSERT_TRUE(item) << id;
            EXPECT_TRUE(item->ownedByDefault) << id;
            EXPECT_EQ(item->availableForCharacters & character, character) << id;
        }
    }
}

TEST_F(BuiltInConfiguration, WhatTheGameSellsHasItsPrice) {
    for (const char* id :
         {"bag_common", "bag_premium", "bag_vip", "promo_bag_common", "promo_bag_premium", "promo_bag_vip",
          "coins_pack_0", "coins_pack_5", "cash_pack_0", "cash_pack_5", "promo_pack_0", "promo_pack_2", "career_refill",
          "endlessmatch", "roulette_spin_0", "golden_shot_0", "try_again_refill"}) {
        EXPECT_GT(configuration->GetProductCost(id).cost, 0) << id;
    }
    for (const auto& [id, ball] : configuration->ballsJsonsDictionary) {
        EXPECT_EQ(ball->UpgradeCosts.size() + 1, ball->levelValueList.size()) << id;
        EXPECT_EQ(ball->PowerLevelString.size(), ball->levelValueList.size()) << id;
    }
}

}  // namespace
