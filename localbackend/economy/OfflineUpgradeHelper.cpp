#include "localbackend/economy/OfflineUpgradeHelper.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"
#include "localbackend/economy/OfflineCardLadder.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineLog.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"

// Saved cards never become fewer.
static void TakeClientStanding(OfflineBackendState& state, const OfflineCardLadder& ladder, int level, int cards) {
    ladder.Write(state, {std::max(level, 1), std::max(state.GetProductQuantity(ladder.cardsId), cards)});
}

// A second request, sent before the first was answered, still has the old level.
static bool IsUpgradedAlready(const OfflineBackendState& state, int id, int clientLevel) {
    return state.GetProductQuantity(id) > std::max(clientLevel, 1);
}

static bool TryPayNextLevel(OfflineBackendState& state, const OfflineCardLadder& ladder, int price, bool isCash) {
    int level = ladder.Read(state).level;
    if (level >= ladder.MaxLevel() || !OfflineCurrencyHelper::TryDebitCurrency(state, isCash ? "cash" : "coins", price))
        return false;
    ladder.SetLevel(state, level + 1);
    return true;
}

// ---- Balls

void OfflineUpgradeHelper::SyncBallFromClient(OfflineBackendState& state, const BallObj& ball) {
    TakeClientStanding(state, OfflineCardLadder(ball), ball.Level, ball.Quantity);
}

bool OfflineUpgradeHelper::TryUpgradeBall(OfflineBackendState& state, int ballId, std::string& purchaseId) {
    purchaseId = engine::ToText(ballId);
    BallsManager* balls = BallsManager::Get();
    auto ball = balls && PlayerData::Instance() && PlayerData::ProductIsBall(ballId) ? balls->GetBall(ballId) : nullptr;
    if (!ball || ball->ID != ballId || !ball->BallData || !ball->IsOwned()) return false;
    if (IsUpgradedAlready(state, ballId, ball->Level)) return false;
    SyncBallFromClient(state, *ball);
    return ball->getQuantity(false) >= ball->getQuantityForTheNextLevel(0) &&
           TryPayNextLevel(state, OfflineCardLadder(*ball), ball->UpgradeCost(), ball->CostType());
}

// ---- Skills

std::shared_ptr<Skill> OfflineUpgradeHelper::TryResolveSkill(std::string_view requestId) {
    SkillsManager* skills = SkillsManager::Get();
    int id = 0;
    if (!skills || !engine::Parse(requestId, id)) return nullptr;
    std::shared_ptr<Skill> skill;
    if (PlayerData::ProductIsSkill(id)) skill = skills->GetSkill(id);
    if (PlayerData::ProductIsSkillQuantity(id)) skill = skills->GetSkillByQuantityId(id);
    return skill && skill->skillData ? skill : nullptr;
}

void OfflineUpgradeHelper::SyncSkillFromClient(OfflineBackendState& state, const Skill& skill) {
    TakeClientStanding(state, OfflineCardLadder(skill), skill.Level, skill.Quantity);
}

std::vector<int> OfflineUpgradeHelper::GetUpgradeCosts(const Skill& skill) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto product = configuration ? configuration->GetOtherProductInfoByProductId(skill.ID) : nullptr;
    return skill.skillData->UpgradeCosts.empty() && product ? product->priceList : skill.skillData->UpgradeCosts;
}

static std::optional<int> PriceOfNextSkillLevel(const Skill& skill) {
    std::vector<int> costs = OfflineUpgradeHelper::GetUpgradeCosts(skill);
    if (costs.empty()) return std::nullopt;
    return costs[std::clamp(skill.Level, 1, static_cast<int>(costs.size())) - 1];
}

bool OfflineUpgradeHelper::TryUpgradeSkill(OfflineBackendState& state, const Skill& skill, std::string& purchaseId) {
    purchaseId = engine::ToText(skill.ID);
    if (!skill.skillData || !PlayerData::Instance() || IsUpgradedAlready(state, skill.ID, skill.Level)) return false;
    SyncSkillFromClient(state, skill);
    std::optional<int> price = PriceOfNextSkillLevel(skill);
    return price && skill.getQuantity(false) >= skill.getQuantityForTheNextLevel() &&
           TryPayNextLevel(state, OfflineCardLadder(skill), *price, skill.CostType() == CurrencyType::HardCurrency);
}

std::string OfflineUpgradeHelper::DescribeUpgrade(const OfflineBackendState& state, const Skill& skill) {
    int price = PriceOfNextSkillLevel(skill).value_or(0);
    bool canAfford =
        (skill.CostType() == CurrencyType::HardCurrency ? state.ReportedCash() : state.ReportedCoins()) >= price;
    return engine::Str(" level=", skill.Level, " cards=", skill.Quantity,
                       " cardsNeeded=", skill.getQuantityForTheNextLevel(), " progress=", skill.getQuantity(false),
                       " cost=", price, " afford=", OfflineLog::Flag(canAfford));
}
