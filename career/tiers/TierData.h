#pragma once
#include <memory>
#include <string>
#include <vector>

#include "app/types.h"
#include "career/types.h"
#include "engine/base/Math.h"
#include "match/types.h"

class ContentPackage;
struct MiniGameData;
template <class K, class Record>
class ConfigTable;
namespace AssetBundles2 {
class AssetBundleDownloadOperation;
}

// A tier: one of the six leagues in one kind of match, with the fee, prize, rules and stadium of its matches.
struct TierData {
    int id = 0;      // key of the table of tiers
    int TierId = 0;  // the number of its league, from 1
    std::string stageName;
    StagePackage package = StagePackage::Local;
    std::string displayName;
    int entryFee = 0;
    int prize = 0;
    int taxes = 0;  // per cent of the prize that are kept back
    int pointsToWin = 0;
    GameplayTypes gameplayType = GameplayTypes::None;
    GameplayRuleTypes gameplayRuleType = GameplayRuleTypes::None;
    MiniGameType miniGameType = MiniGameType::TargetShoting;  // only in records that are made to start a mini-game
    std::shared_ptr<const MiniGameData> miniGameData;
    engine::Color titleBackgroundColor;
    engine::Rect logoRect;
    int turnTimeout = 0;  // seconds
    int rewardXpWin = 0;
    int rewardXpLoss = 0;
    int matchDuration = 0;  // seconds
    bool isComingSoon = false;
    std::vector<int> populationThresholds;
    std::vector<float> populationMultipliers;
    std::vector<int> populationRandomPlusPerc;
    int levelLock = 0;  // the player level that opens it
    int stadiumId = 0;
    Rate movingTargetsRate = Rate::None;
    Rate wallsRate = Rate::None;
    Rate luckyBallRate = Rate::None;
    WallPattern wallPattern;
    bool tricks = false;
    float movingWallSpeed = 0;
    float movingWallDisplacement = 0;
    std::string packageName;
    std::string backgroundImage, logoImage;
    std::string imagesBundleName;  // the package of its "logo" and "snap"
    std::shared_ptr<AssetBundles2::AssetBundleDownloadOperation> imagesDownload;  // while under way
    mutable double lastPopulationTime = -1;  // game time at which the number below was made up
    mutable int lastPopulationValue = -1;

    std::shared_ptr<TierData> Clone() const { return std::make_shared<TierData>(*this); }
    std::string ToString() const;

    bool IsComingSoonBlocked() const;
    bool IsTierRedyOnDevice() const;  // its packages are loaded
    static bool IsOptionalPackReady(const std::string& name);

    // The number of players that is shown. It is made up from the server's number, and changes after half a minute.
    int GetTierDisplayPopulation() const;
    void ResetDisplayPopulationCache() const { lastPopulationTime = -1, lastPopulationValue = -1; }
    static void ResetAllDisplayPopulationCaches(const ConfigTable<int, TierData>& tiers);

    void BeginDownloadImages();
    bool DownloadedImages() const;
    bool UpdateImagesDownload();  // true when the download has ended; UIData then has the pictures
    void FinishDownloadImages(const ContentPackage* bundle);
    void ResetDownloadImages() { imagesDownload = nullptr; }

    int GetTierPrizeWithTaxes() const { return prize - engine::ToInt(prize / 100.0f * taxes); }
};
