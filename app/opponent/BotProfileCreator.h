#pragma once
// Makes up what a bot's profile shows, so that it is believable beside the player's own.
#include <string>

#include "app/PlayerData.h"
#include "app/types.h"
#include "match/types.h"

struct TierData;

struct BotRequiredInformations {
    std::string botName;
    int botLevel = 0;
    AISkillLevel botDifficulty{};
    std::string botId, botCountryCode;
    int botLastMatchScore = 0;
    int ballId = 0;
};

class BotProfileCreator {
public:
    using Info = BotRequiredInformations;
    using Record = vazizo::user_data;
    using Player = PlayerData::UserData;

    static inline engine::PerRun<bool> enableOpponentProfile{true};

    static int GetRandomBotLevel(int minimumLevel);  // near the player's; 1 while that is 1
    static Record GenerateFakeUserData(const Info& info, GameplayTypes gameplayType, bool botWon, const TierData& tier);
    // Another player's record may be shown for the opponent: this fits it to the match that has just ended.
    static Record& ModifyFakeUserData(Record& record, const Info& info, GameplayTypes gameplayType, bool botWon,
                                      const TierData& tier);

    // ==== The steps, in their order. `levelGap` is the bot's level less the player's.

    static void GenerateFakeUserDataHeader(const Info& info, Record& record, int difficulty);
    static void GenerateFakeUserBallData(const Info& info, Record& record);
    static void GenerateFakeUserGameStats(Record& record, const Player& player, int levelGap, int winPerc, bool botWon);
    static void GenerateFakeWinStreak(Record& record, bool botWon);
    static void GenerateFakeUserBestShotData(int lastScore, Record& record, bool botWon, bool wasPenaltyKick);
    static void GenerateFakeUserCareerData(int botLevel, Record& record);
    static void GenerateFakeUserAchievmentsData(int botLevel, Record& record);
    static void GenerateFakeUserRankRecord(int botLevel, Record& record, const Player& player);
    static void GenerateFakeUserTotalWinnings(Record& record, const Player& player, int levelGap);

    static int GenerateStandardBallLevel(int botLevel);
    static int GeneratePremiumBallLevel(int botLevel);
    static int GenerateVipBallLevel(int botLevel);
    static int GetDayThresholdByLevel(int botLevel);                                      // days that it has played
    static int DeterminProbability(int botLevel, int botDifficulty, int taskDifficulty);  // per cent
    static float GenerateFermiDistributionValue(float value, float thresholdValue, float spread);
};
