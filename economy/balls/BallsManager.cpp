#include "economy/balls/BallsManager.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/balls/BallsCustomizationDataManager.h"
#include "economy/deals/DealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "localbackend/OfflineBackendService.h"
#include "match/skills/SkillsManager.h"
#include "match/types.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/purchase_other_result.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(BallsManager) {
    type.Method("onEquipBall", static_cast<void (BallsManager::*)(int)>(&BallsManager::onEquipBall));
}

static constexpr int kFallbackQuantityId = 6000;
static constexpr int kBallSlot = 1;  // of the player's customization

void BallsManager::initialize(const Catalogue& ballsJsonsDictionary) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    int version = configuration ? configuration->CurrentClientVersionId() : 0;
    auto before = std::exchange(ballsDictionary_, {});
    auto beforeByQuantityId = std::exchange(ballsByQuantityIdDictionary_, {});
    ballsJsonsDictionary_ = ballsJsonsDictionary;
    isInitialized_ = true;

    for (const auto& [id, data] : ballsJsonsDictionary) {
        if (version < data->MinClientVersion) {
            Log::Warning(Str("Ball  ", id, " (", data->BallName(),
                             ") is not available to this client with client version ", version));
            continue;
        }
        Ball ball = before.Get(id);  // the same object, since cards on the screen hold it
        if (!ball) {
            const Ball renamed = beforeByQuantityId.Get(data->QuantityId);
            ball = std::make_shared<BallObj>(renamed ? *renamed : BallObj());
        }
        ball->ID = id;
        ball->BallData = data;
        ball->updateSkillValues();
        ballsDictionary_.Set(id, ball);
        ballsByQuantityIdDictionary_.Set(data->QuantityId, ball);
    }
    if (CurrentBall) CurrentBall = GetBall(CurrentBall->ID);
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Subscribe(this);
}

void BallsManager::OnEnd() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
}

// ---- Lookups

int BallsManager::getBallFallbackId(BallCategory category) {
    switch (category) {
        case BallCategory::premium:
            return kFallbackPremiumBallID;
        case BallCategory::vip:
            return kFallbackVipBallID;
        case BallCategory::legendary:
            return kFallbackLegendBallID;
        default:
            return kFallbackCommonBallID;
    }
}

std::shared_ptr<BallJsonData> BallsManager::GetBallJsonData(int ballId) const {
    return ballsJsonsDictionary_.Get(ballsJsonsDictionary_.contains(ballId) ? ballId : kFallbackCommonBallID);
}

std::shared_ptr<BallJsonData> BallsManager::GetUsableBallJsonData(int ballId) const {
    Ball ball = GetBall(ballId);
    return ball ? ball->BallData : nullptr;
}

BallsManager::Ball BallsManager::GetBall(int ballId) const {
    if (Ball ball = ballsDictionary_.Get(ballId)) return ball;
    auto data = GetBallJsonData(ballId);
    return data ? ballsDictionary_.Get(getBallFallbackId(data->category)) : nullptr;
}

BallsManager::Ball BallsManager::GetBallByQuantityId(int quantityId) const {
    return ballsByQuantityIdDictionary_.Get(IsBallQuantityId(quantityId) ? quantityId : kFallbackQuantityId);
}

BallsManager::Balls BallsManager::GetBallList() const {
    Balls balls;
    for (const auto& [id, ball] : ballsDictionary_) balls.push_back(ball);
    return balls;
}

BallsManager::Balls BallsManager::GetBallListByCategory(BallCategory category) const {
    Balls balls = GetBallList();
    std::erase_if(balls, [&](const Ball& ball) { return ball->BallData->category != category; });
    return balls;
}

BallsManager::Balls BallsManager::GetCollectedBallsOfCategory(BallCategory category) const {
    Balls balls = GetBallListByCategory(category);
    std::erase_if(balls, [](const Ball& ball) { return !ball->IsOwned(); });
    return balls;
}

std::vector<int> BallsManager::GetBallIds() const {
    std::vector<int> ids;
    for (const auto& [id, ball] : ballsDictionary_) ids.push_back(id);
    return ids;
}

int BallsManager::GetCollectedBallsCount() const {
    return static_cast<int>(std::ranges::count_if(GetBallList(), &BallObj::IsOwned));
}

int BallsManager::GetPossibleBallUpgradeCount() const {
    return static_cast<int>(std::ranges::count_if(GetBallList(), &BallObj::CanLevelUp));
}

int BallsManager::GetBallUpgradeCountByCategory(BallCategory category) const {
    int upgrades = 0;
    for (const Ball& ball : GetCollectedBallsOfCategory(category)) upgrades += ball->Level - 1;
    return upgrades;
}

// ---- Cards and levels

static void ReportUnknownBall(int id) {
    Log::Error(Str("[BALLS ] UpdateBallQuantity failed --> BALL not found ", id));
}

void BallsManager::ResetBalls() {
    for (const auto& [id, ball] : ballsDictionary_) ball->Quantity = ball->Level = 0;
}

void BallsManager::UpdateBallQuantity(int ballId, int level, int quantity) {
    Ball ball = ballsDictionary_.Get(ballId);
    if (!ball) return ReportUnknownBall(ballId);
    ball->PrevQuantity = std::exchange(ball->Quantity, quantity);
    ball->Level = level;
    OnBallChanged(ball);
}

void BallsManager::UpdateBallQuantityByQuantityId(int quantityId, int quantity) {
    Ball ball = ballsByQuantityIdDictionary_.Get(quantityId);
    if (!ball) return ReportUnknownBall(quantityId);
    bool isFirst = quantity == 1 || (quantity > 0 && !ball->IsOwned());
    UpdateBallQuantity(ball->ID, isFirst ? 1 : ball->Level, quantity);
}

void BallsManager::OnBallChanged(const Ball& ball) const {
    ball->updateSkillValues();
    updatePlayerBallStats(ball);
    if (BallsBonuses* bonuses = BallsBonuses::Get()) bonuses->UpdateBonuses();
}

void BallsManager::updatePlayerBallStats(const Ball& ball) const {
    SkillsManager* skills = SkillsManager::Get();
    if (skills && ball && (!CurrentBall || CurrentBall->ID == ball->ID)) skills->UpdatePlayerSkill(*ball);
}

// ---- Upgrades

static void RefreshDealsInOpenShop() {
    const UIRoot* root = UIRoot::Instance();
    auto* deals = RididizaDailyDealsManager::GetInstance();
    if (root && deals && root->ShopScrollerPage.IsActive()) deals->RequestAllDealUpdate();
}

static void PayForUpgrade(const BallObj& ball) {
    if (*ServerConnection::UseOfflineBackend && OfflineBackendService::Instance())
        return OfflineBackendService::SynchronizeCurrencyBalances();  // the backend has taken the price already
    PlayerData* player = PlayerData::Instance();
    if (!player) return;
    ball.CostType() ? player->SpendHardCurrency(ball.UpgradeCost()) : player->SpendSoftCurrency(ball.UpgradeCost());
}

void BallsManager::SendUpgradeBall(const Ball& ball) {
    ServerConnection* connection = ServerConnection::Instance();
    if (!connection || !ball) return;
    waitingUpdateData = true;
    connection->PurchaseOtherProduct(ToText(ball->BallData->UpgradePurchaseId), ToText(ball->ID));
}

void BallsManager::OnUpgradeBallResults(const vazizo::purchase_other_result& result) {
    int ballId = 0;
    Parse(result.purchase_id.value_or(""), ballId);
    Ball ball = ballsDictionary_.Get(ballId);
    if (ball && result.result == vazizo::purchase_other_result::result_enum::success) {
        PayForUpgrade(*ball);
        ++ball->Level;
        OnBallChanged(ball);
        if (DealsManager* deals = DealsManager::Instance()) deals->RequestCardUpdate(ball);
        SendBallUpgradeAchievementEvent(ball);
    } else {
        OnUpgradeBallError();
    }
    if (UIManager* screens = UIManager::Get()) screens->Owner().Broadcast("UpdateInterface");
    waitingUpdateData = false;
    RefreshDealsInOpenShop();
}

void BallsManager::OnUpgradeBallError() {
    if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingPanel();
}

void BallsManager::SendBallUpgradeAchievementEvent(const Ball& ball) const {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements) return;
    JsonObject data{{"commonBallUpgradeCount", GetBallUpgradeCountByCategory(BallCategory::common)},
                    {"premiumBallUpgradeCount", GetBallUpgradeCountByCategory(BallCategory::premium)},
                    {"vipBallUpgradeCount", GetBallUpgradeCountByCategory(BallCategory::vip)},
                    {"legendaryBallUpgradeCount", GetBallUpgradeCountByCategory(BallCategory::legendary)}};
    if (ball) {
        data["ballId"] = ball->ID;
        data["ballType"] = static_cast<int>(ball->BallData->category);
        data["ballLevel"] = ball->Level;
        data["upgradeCost"] = ball->UpgradeCost();
    }
    achievements->AchievementEvent("ball_upgrade", data);
}

// ---- The player's ball

void BallsManager::onEquipBall(const Ball& ball) {
    if (!ball) return;
    CurrentBall = ball;
    RefreshPlayerBall();
    if (auto* outfit = PlayerCustomizationDataHolder::Get()) {
        outfit->SetDataCSV(kBallSlot, ToText(ball->ID));
        outfit->SendPlayerDataToServer();
    }
    RefreshDealsInOpenShop();
}

void BallsManager::RefreshPlayerBall() const {
    auto* designs = BallsCustomizationDataManager::Get();
    if (designs && CurrentBall) designs->EquipPlayerBall(CurrentBall->ID);
}

void BallsManager::OnUpdateContentAllowed() {
    if (std::exchange(ShouldUpdateContent, false)) RefreshPlayerBall();
}

// ---- The bot's ball

namespace {

struct BallChances {
    float common = 0, premium = 0, vip = 0;
};

// Skilled bots have fewer common balls: a part of that chance goes to premium and VIP balls, if they may have any.
BallChances ChancesOfBot(const CustomizationBotConfiguration& config, AISkillLevel skillLevel) {
    static constexpr float kGivenUp[] = {0, 0.25f, 0.45f, 0.7f, 0.85f, 1};  // by skill

    BallChances chances{0, config.premiumBallPercentage / 100, config.vipBallPercentage / 100};
    float rest = 1 - chances.premium - chances.vip;
    if (rest <= 0) return chances;

    size_t skill = static_cast<size_t>(skillLevel);
    float moved = skill < std::size(kGivenUp) ? rest * kGivenUp[skill] : 0;
    chances.common = rest - moved;
    float& better = chances.premium > 0 ? chances.premium : chances.common;
    float& best = chances.vip > 0 ? chances.vip : better;
    better += moved / 2;
    best += moved / 2;
    return chances;
}

}  // namespace

int BallsManager::ChooseBallForBot(int, const CustomizationBotConfiguration& botConfig, AISkillLevel skillLevel) const {
    auto inBags = [&](BallCategory category) {
        Balls balls = GetBallListByCategory(category);
        std::erase_if(balls, [](const Ball& ball) { return !ball->BallData->foundInBags; });
        return balls;
    };
    auto weight = [](const Balls& balls, float chance) { return balls.empty() ? 0 : std::max(chance, 0.0f); };

    Balls commons = inBags(BallCategory::common), premiums = inBags(BallCategory::premium);
    Balls vips = inBags(BallCategory::vip);
    BallChances chances = ChancesOfBot(botConfig, skillLevel);
    double vip = weight(vips, chances.vip), upToPremium = vip + weight(premiums, chances.premium);
    double total = upToPremium + weight(commons, chances.common);
    if (total <= 0) return kFallbackCommonBallID;

    double draw = Random::Shared().NextDouble();
    const Balls& balls = draw < vip / total ? vips : draw < upToPremium / total ? premiums : commons;
    return balls[Random::Shared().Range(0, static_cast<int>(balls.size()))]->ID;
}
