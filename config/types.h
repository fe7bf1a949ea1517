#pragma once
// Small records of the configuration itself.
#include <cstdint>
#include <string>
#include <vector>

#include "economy/types.h"

// The server's message that it is down.
struct ServerDownInfo {
    std::string title;
    std::string subtitle;
    int64_t endTimestamp = -1;  // seconds since 1970 in UTC; -1: unknown
    bool canRetry = false;
    bool canContinue = false;

    std::string ToString() const;
};

// A promotion system has a configuration file of its own: content/configuration/<PromoTextAsset>.xml.
struct PromoSystemData {
    std::string PromoSystemID;
    std::string PromoTextAsset;
    bool Downloaded = false;  // the file has been read; Error tells the result
    bool Error = false;
    std::string LatestDataString;

    std::string FileName() const { return PromoTextAsset + ".xml"; }
};

// How matches against other players compensate for network lag. Times are in milliseconds.
struct LagParamsStruct {
    bool InputLagEnabled = false;
    float InputLagMaxRTT = 320;
    float InputLagMinRTT = 300;
    bool BallInputLagAttackerDefenderEnabled = false;
    float BallInputLagAttackerDefenderThreshold = 250;
    float BallInputLagAttackerDefenderBigThreshold = 350;
    float BallInputLagAttackerDefenderFactor = 0.85f;
    float BallInputLagAttackerDefenderBigFactor = 0.835f;
    bool BallInputLagShootingEnabled = false;
    float BallInputLagShootingLastShotWindow = 2.5f;
    float BallInputLagShootingRTTLerpedAvg = 220;
    float BallInputLagShootingFactor = 1.12f;
    bool StealInputLagEnabled = false;
    float StealInputLagThreshold = 300;
    float StealInputLagFactor = 0.1f;
};

// A product's price once `bracket` purchases have been made.
struct IncrementalPriceData {
    uint32_t bracket = 0;
    uint32_t price = 0;
    uint32_t previousPrice = 0;   // 0: none
    uint32_t freePercentage = 0;  // 0: none
    CurrencyType currency = CurrencyType::SoftCurrency;
};

// How well the bot plays at one difficulty.
struct AISkillsStrikerSR {
    std::vector<float> baseAngleAccuracy, baseBullseyeFixedAccuracy, baseBullseyeFixedPerfectChance;
    float nextShotDelayMin = 0, nextShotDelayMax = 0;
    float nextShotDelayMinWallsCoeff = 0, nextShotDelayMaxWallsCoeff = 0;
    float nextShotDelayMinMovingWallsCoeff = 0, nextShotDelayMaxMovingWallsCoeff = 0;
};
struct AISkillsStrikerFK {
    float slowShotChance = 0, normalShotChance = 0, willGoalChance = 0;
};
struct AISkillsGoalkeeper {
    float baseSaveChance = 0;
};

// What an equipped item gives at each of its four levels.
enum class EquipStatIncreaseTypes { None, MoreGold, MoreXpOnWin, CoinsProtection };
struct CustomizationInfoData {
    EquipStatIncreaseTypes stat = EquipStatIncreaseTypes::None;
    float lv_0 = 0, lv_1 = 0, lv_2 = 0, lv_3 = 0;

    float GetAmountByLevel(int level) const {
        return level == 0 ? lv_0 : level == 1 ? lv_1 : level == 2 ? lv_2 : level == 3 ? lv_3 : -1;
    }
};
