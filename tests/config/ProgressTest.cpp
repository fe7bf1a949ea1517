// Levels, achievements, the "What's new" popup, events for the server, and the lucky shot.
#include "app/LevelPerceptionConfiguration.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/minigames/LuckyShotData.h"
#include "progression/minigames/LuckyShotPrize.h"
#include "promotions/game/panels/WhatsNewData.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Progress : public SectionsTest {};

}  // namespace

TEST_F(Progress, LevelsBringCashAndCoins) {
    Read(R"({"xpProgressionList": [{"id": 0, "xpNeeded": 30}, {"id": 4, "cashAward": 2, "coinsAward": "540"}]})");
    ParseProgressionList();
    EXPECT_EQ(GetXPToNextLevel(), 30);
    EXPECT_EQ(GetLevelUpGoldPrize(4), 2);
    EXPECT_EQ(GetLevelUpCashPrize(4), 540);
    EXPECT_TRUE(log.Lines(LogLevel::Warning).empty());
    EXPECT_EQ(GetXPToNextLevel(5), 0);
    EXPECT_TRUE(log.Has("'xpNeeded' of level 5", LogLevel::Warning));
}

TEST_F(Progress, LevelsOfOpponentsAreShownRoughly) {
    Read(R"({"levelPerception": [{"maxDataInRam": 1}, {"maxDataInRam": 2}, {"clientMinVersion": 1}]})");
    EXPECT_EQ(ParseLevelPerceptionConfiguration().maxDataInRam, 0);
    Read(R"({"levelPerception": [{"maxDataInRam": 1}, {"maxDataInRam": 2}, {"clientMinVersion": 1}],
             "levelPerceptionRanges": [{"fromPlayerLevel": 1}, {"fromPlayerLevel": 1, "value": -3},
                                       {"fromPlayerLevel": 5}, {"fromPlayerLevel": 1}]})");
    LevelPerceptionConfiguration perception = ParseLevelPerceptionConfiguration();
    EXPECT_EQ(perception.maxDataInRam, 2);
    EXPECT_EQ(perception.maxDataOnDisk, 10);
    std::string ranges;
    for (const auto& range : perception.levelRanges) {
        ranges += Str(range.playerLevel, ":");
        for (const auto& span : range.levelSpans) ranges += Str(" ", span.levelDifference, span.baseVariation);
        ranges += "; ";
    }
    EXPECT_EQ(ranges, "1: 5-1 5-3; 5: 5-1; 1: 5-1; ");
}

TEST_F(Progress, Achievements) {
    EXPECT_TRUE(GetParsedAchiList().empty());
    Read(R"({"achievementsList": [
        {"enabled": "YES", "id": 2, "levelIds": "21,22,23", "idAndroid": "0:first,2:third,x:abc,1:2:3,7:far",
         "prizes": "100,200,300", "prizeTypes": "coins, Cash ", "sortingOrderUI": "none"},
        {"enabled": "true", "id": 3}, {"id": 4}, {"enabled": "yes", "id": 5, "prizes": 10}]})");
    ParseAchievementsList();
    ASSERT_EQ(GetParsedAchiList().size(), 2u);
    const Achievement& achievement = *GetParsedAchiList()[0];
    EXPECT_EQ(achievement.AndroidID, (std::vector<std::string>{"first", "", "third"}));
    std::string rewards;
    for (const auto& reward : achievement.AchiRewards)
        rewards += Str(reward.amount, reward.isHardCurrency ? " cash, " : " coins, ");
    EXPECT_EQ(rewards, "100 coins, 200 cash, 300 cash, ");
    EXPECT_FALSE(GetParsedAchiList()[1]->AchiRewards.at(0).isHardCurrency);

    EXPECT_TRUE(ShouldSkipNativeAchievementsInit());
    *ServerConnection::UseOfflineBackend = false;
    EXPECT_FALSE(ShouldSkipNativeAchievementsInit());
}

TEST_F(Progress, AchievementsSuitTheClient) {
    auto make = [](int id, int from, int to, const char* action, bool hidden) {
        auto achievement = std::make_shared<Achievement>();
        achievement->ID = id;
        achievement->minClientVersion = from;
        achievement->maxClientVersion = to;
        achievement->ActionType = action;
        achievement->hidden = hidden;
        achievement->UISortingOrder = -id;
        return achievement;
    };
    auto* manager = World::Create("Achievements")->AddComponent<AchievementsManager>();
    manager->Initialize(2, "me",
                        {make(1, 0, 0, "shot", false), make(2, 2, 2, "shot", false), make(3, 3, 0, "shot", false),
                         make(4, 0, 1, "shot", false), make(5, 0, 0, "", false), make(6, 0, 0, "spin", true)});
    std::string ids;
    for (bool includeHidden : {false, true})
        for (const auto& achievement : manager->GetAchievementsListCopy(includeHidden)) ids += ToText(achievement->ID);
    EXPECT_EQ(ids, "21621");
}

TEST_F(Progress, TheFirstRuleOfTheLowestPriorityTellsWhatIsNew) {
    Read(R"({"whatsNewRules": [{"priority": 10000}, {"priority": 5, "titleId": "a", "updateVersion": 2.5,
                                "actionContinue": "OpenBalls"}, {"priority": 5}, {}, {"priority": -1}]})");
    EXPECT_FALSE(GetWhatsNewRules());
    *WHATSNEW_RULES_PARSE_NEEDED = true;
    auto rules = GetWhatsNewRules();
    ASSERT_TRUE(rules);
    EXPECT_EQ(rules->titleId, "a");
    EXPECT_EQ(rules->updateVersion, "2.5");
    EXPECT_EQ(rules->actionContinue, WhatsNewData::ActionContinue::OpenBalls);
    EXPECT_EQ(rules->playerMaxLevel, 1000);
    EXPECT_TRUE(rules->showCollectParticles);
    Read("{}");
    ParseWhatsNewRules();
    EXPECT_FALSE(GetWhatsNewRules());
}

TEST_F(Progress, TheServerHearsOfSomeEvents) {
    auto* manager = World::Create("Triggers")->AddComponent<ClientTriggersManager>();
    Read(R"({"clientTriggers": [{"active": "true", "id": 1, "eventType": "MatchWon"}, {"active": "true"}, {"id": 2},
                                {"active": "true", "id": 3, "eventType": "MatchWon", "parameters": "{}"}]})");
    ParseClientEventTriggers();
    EXPECT_EQ(manager->triggerDescriptionsById.size(), 2u);
    EXPECT_EQ(manager->triggerDescriptionsByType[ClientTriggerEventType::MatchWon].size(), 2u);
    latestConfiguration = JsonObject{{"clientTriggers", 1}};
    ParseClientEventTriggers();
    EXPECT_EQ(manager->triggerDescriptionsById.size(), 2u);
}

TEST_F(Progress, TheLuckyShot) {
    std::string fine =
        R"("distance": "mid", "position": "MiddleLeft", "wallPosition": "CENTER", "windDirection": "right")";
    Read(Str(R"({"luckyShotData": [{"id": 4, "wallConfiguration": "0,1", )", fine, R"(}, {"id": 5, )", fine,
             R"(}, {"id": 4, "wallConfiguration": 1, )", fine, R"(}, {"id": 6, "wallConfiguration": 1}],
             "luckyShotPrizes": [
                {"PrizeSetID": 1, "PrizeTag": "daily_free", "PrizesAmount": "20,1,3", "PrizesType": "cash, 3105,coins",
                 "PrizesIconID": "3,1,2"},
                {"PrizeSetID": 2, "PrizeTag": "Daily_free", "PrizesAmount": "1,2", "PrizesType": "cash", "PrizesIconID": 1}]})"));
    ParseLuckyShotData();
    EXPECT_EQ(luckyShotDataById.size(), 1u);
    EXPECT_EQ(log.Lines(LogLevel::Error).size(), 3u);
    auto data = GetLuckyShotDataById(4);
    ASSERT_TRUE(data);
    EXPECT_EQ(data->wallConfiguration, (std::vector{0, 1}));
    EXPECT_EQ(data->position, PositioningType::MiddleLeft);
    EXPECT_EQ(data->windDirection, LuckyShotData::WindDirection::Right);
    EXPECT_FALSE(GetLuckyShotDataById(5));

    ParseLuckyShotPrize();
    std::string prizes;
    for (const PrizeData& prize : GetLuckyShotPrizeById(1)->prizes)
        prizes += Str(static_cast<int>(prize.prizeType), " ", prize.prizeAmount, " ", prize.bagId, ", ");
    EXPECT_EQ(prizes, "6 20 0, 7 1 3105, 1 3 0, ");
    EXPECT_TRUE(GetLuckyShotPrizeById(2)->prizes.empty());
    EXPECT_EQ(GetLuckyShotPrizeById(2)->prizeTag, LuckyShotPrize::PrizeTagType::Premium);
}
