#pragma once
// The player's balls, one for each ball of the catalogue that this client may use: their cards, levels and upgrades,
// and which one he shoots with.
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "economy/balls/BallObj.h"
#include "economy/types.h"
#include "protocol/forward.h"

enum class AISkillLevel;
struct CustomizationBotConfiguration;

class BallsManager : public Manager<BallsManager>, public AssetBundleDownloadsManager::IListener {
public:
    using Ball = std::shared_ptr<BallObj>;
    using Balls = std::vector<Ball>;
    using Catalogue = ConfigTable<int, BallJsonData>;  // by ball id

    static constexpr int kFirstBallID = 5000;  // everybody has it from the start, without a card
    // These stand in for balls that this client can't use.
    static constexpr int kFallbackCommonBallID = kFirstBallID, kFallbackPremiumBallID = 5006;
    static constexpr int kFallbackVipBallID = 5011, kFallbackLegendBallID = 5011;

    Ball CurrentBall;                  // the one that the player shoots with
    bool waitingUpdateData = false;    // waiting for the answer to an upgrade
    bool ShouldUpdateContent = false;  // a download may have brought the current ball's design

    // Balls that exist already keep their levels and cards. The configuration calls this, and updates the bonuses
    // afterwards.
    void initialize(const Catalogue& ballsJsonsDictionary);
    bool IsInitialized() const { return isInitialized_; }

    // ==== Lookups. For an unknown ball they return a stand-in; before `initialize`, nullptr.
    std::shared_ptr<BallJsonData> GetBallJsonData(int ballId) const;
    std::shared_ptr<BallJsonData> GetUsableBallJsonData(int ballId) const;
    Ball GetBall(int ballId) const;
    Ball GetBallByQuantityId(int quantityId) const;  // by the product id of its cards
    bool IsBallQuantityId(int quantityId) const { return ballsByQuantityIdDictionary_.contains(quantityId); }
    static int getBallFallbackId(BallCategory category);

    Balls GetBallList() const;  // owned or not
    Balls GetBallListByCategory(BallCategory category) const;
    Balls GetCollectedBallsOfCategory(BallCategory category) const;
    std::vector<int> GetBallIds() const;
    int GetCollectedBallsCount() const;
    int GetBallUpgradeCountByCategory(BallCategory category) const;
    int GetPossibleBallUpgradeCount() const;  // balls whose cards allow a higher level

    // ==== Changes. Balls that this client can't use are ignored.
    void ResetBalls();  // the player then owns no ball
    void UpdateBallQuantity(int ballId, int level, int quantity);
    void UpdateBallQuantityByQuantityId(int quantityId, int quantity);  // the first cards unlock the ball
    void updatePlayerBallStats(const Ball& ball) const;                 // if the player shoots with it

    void SendUpgradeBall(const Ball& ball);
    void OnUpgradeBallResults(const vazizo::purchase_other_result& result);
    void OnUpgradeBallError();
    void SendBallUpgradeAchievementEvent(const Ball& ball) const;  // nullptr: sends only the numbers of upgrades

    void onEquipBall(const Ball& ball);
    void onEquipBall(int ballId) { onEquipBall(GetBall(ballId)); }
    void RefreshPlayerBall() const;

    // Better bots have better balls more often.
    int ChooseBallForBot(int botLevel, const CustomizationBotConfiguration& botConfig, AISkillLevel skillLevel) const;

    int GetPriority() const override { return 2; }
    void OnCurrentRequestsCompleted(bool) override { ShouldUpdateContent = true; }
    void OnUpdateContentAllowed() override;
    void OnEnd() override;

private:
    void OnBallChanged(const Ball& ball) const;

    bool isInitialized_ = false;
    Catalogue ballsJsonsDictionary_;
    ConfigTable<int, BallObj> ballsDictionary_, ballsByQuantityIdDictionary_;
};
