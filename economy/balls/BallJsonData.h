#pragma once
#include <memory>
#include <string>
#include <vector>

#include "economy/types.h"

struct OtherProductData;

// A ball of the catalogue. Lists are by ball level, from level 1.
struct BallJsonData {
    using BallCategory = ::BallCategory;

    int id = 0;                 // 5000 to 5999
    int QuantityId = 0;         // product id of its cards, 6000 to 6999
    int UpgradePurchaseId = 0;  // the OtherProductData that prices its upgrades
    std::string Tag;            // in lower case, the name of its model and the text key of its name
    BallCategory category = BallCategory::common;
    int levelToUnlock = 0;
    std::vector<int> PowerLevelString, CurveLevelString, AccuracyLevelString;
    std::vector<int> levelValueList;  // total number of cards needed for each level
    int cardNumber = 0;
    int MinTier = 1;
    int MinClientVersion = 0;
    bool foundInBags = false;
    std::string package;  // the content package of its model; empty or "none": built in
    std::shared_ptr<OtherProductData> productData;
    std::vector<int> UpgradeCosts;

    int MaxLevel() const { return static_cast<int>(levelValueList.size()); }
    bool HasPackage() const { return !package.empty() && package != "none"; }
    void RequestPackage() const;   // asks for the package to be loaded, if there is one
    std::string BallName() const;  // translated
    std::string TagToLower() const;
    std::string toString() const;
};
