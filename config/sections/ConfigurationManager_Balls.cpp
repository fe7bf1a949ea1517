// Balls and the bonuses of their categories.
#include "config/ConfigurationManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"

using namespace engine;

void ConfigurationManager::ParseBallPropertiesList() {
    ballsJsonsDictionary.clear();
    ForEachEntry("ballsList", [&](const Json& entry) {
        auto ball = std::make_shared<BallJsonData>();
        ball->id = RequiredInt("id", entry);
        ball->QuantityId = RequiredInt("quantityId", entry);
        ball->UpgradePurchaseId = RequiredInt("purchaseId", entry);
        ball->Tag = Lower(RequiredText("tag", entry));
        ball->category = RequiredEnum<BallCategory>("category", entry);
        ball->levelToUnlock = RequiredInt("level", entry);
        ball->AccuracyLevelString = ParseIntArray(RequiredText("accuracy", entry));
        ball->CurveLevelString = ParseIntArray(RequiredText("curve", entry));
        ball->PowerLevelString = ParseIntArray(RequiredText("power", entry));
        ball->levelValueList = ParseIntArray(RequiredText("maxValuePerLevel", entry));
        ball->cardNumber = ExtractIntFromDictionary("cardNumber", entry, 0);
        ball->MinClientVersion = ExtractIntFromDictionary("minClientVersion", entry, 0);
        ball->productData = otherProductsDictionary.Get(ball->UpgradePurchaseId);
        if (!ball->productData) throw ConfigError(Str("there is no upgrade ", ball->UpgradePurchaseId), "purchaseId");
        ball->MinTier = ExtractIntFromDictionary("minTier", entry, 0);
        ball->foundInBags = ExtractYesOrNoFromDictionary("foundInBags", entry, false);
        ball->UpgradeCosts = ball->productData->priceList;
        ball->package = ExtractNullableString("package", entry);

        if (ballsJsonsDictionary.contains(ball->id)) return;  // if ids repeat, the first ball is used
        ballsJsonsDictionary.Add(ball->id, ball);
        AddPackage(customizationAssetBundlePackNames, ball->package);
    });
}

void ConfigurationManager::ParseBallsBonusDictionary() {
    BallsBonuses* manager = BallsBonuses::Get();
    if (ballsJsonsDictionary.empty() || !manager) return;
    BallsBonuses::Bonuses bonuses;
    ForEachEntry("activableBallsBonusList", [&](const Json& entry) {
        if (!ParseKVMap("active", entry, true)) return;
        auto bonus = std::make_shared<BallCategoryBonus>();
        bonus->category = RequiredEnum<BallCategory>("category", entry);
        bonus->maxValue = ExtractFloatFromDictionary("max_value", entry, 0);
        bonus->prize = RequiredEnum<BallBonusType>("prize", entry);
        bonus->levels = extractFloatArrayFromDictionary("levels", entry);
        bonus->values = extractFloatArrayFromDictionary("values", entry);
        bonuses.Add(bonus->category, bonus);
    });
    manager->Setup(bonuses);
}

void ConfigurationManager::InitializeBallmanager() {
    if (BallsManager* manager = BallsManager::GetOrCreate()) manager->initialize(ballsJsonsDictionary);
    Try(&ConfigurationManager::ParseBallsBonusDictionary);
}
