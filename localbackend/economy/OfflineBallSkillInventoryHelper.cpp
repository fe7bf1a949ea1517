#include "localbackend/economy/OfflineBallSkillInventoryHelper.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "localbackend/economy/OfflineCardLadder.h"
#include "localbackend/OfflineBackendState.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "protocol/session_state.h"

namespace {

using CardLadders = std::vector<OfflineCardLadder>;

CardLadders LaddersOfBalls() {
    CardLadders ladders;
    if (BallsManager* balls = BallsManager::Get())
        for (const auto& ball : balls->GetBallList())
            if (ball->BallData) ladders.emplace_back(*ball);
    return ladders;
}

CardLadders LaddersOfSkills() {
    CardLadders ladders;
    if (SkillsManager* skills = SkillsManager::Get())
        for (const auto& skill : skills->GetAllSkills())
            if (skill->skillData) ladders.emplace_back(*skill);
    return ladders;
}

void GrantLadderCards(OfflineBackendState& state, const CardLadders& ladders, int cardsId, int count) {
    auto ladder = std::ranges::find(ladders, cardsId, &OfflineCardLadder::cardsId);
    if (ladder != ladders.end()) ladder->AddCards(state, count);
}

void GrantLadderLevel(OfflineBackendState& state, const CardLadders& ladders, int id, int level) {
    auto ladder = std::ranges::find(ladders, id, &OfflineCardLadder::id);
    if (ladder != ladders.end()) ladder->SetLevel(state, level);
}

bool IsOnLadder(int id) {
    return PlayerData::ProductIsBall(id) || PlayerData::ProductIsBallQuantity(id) || PlayerData::ProductIsSkill(id) ||
           PlayerData::ProductIsSkillQuantity(id);
}

}  // namespace

void OfflineBallSkillInventoryHelper::EnsureCatalogManagersReady() {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return;
    if (BallsManager* balls = BallsManager::Get(); !balls || !balls->IsInitialized())
        configuration->InitializeBallmanager();
    if (SkillsManager* skills = SkillsManager::Get()) skills->Initialize(configuration->skillList);
}

// ---- Grants

bool OfflineBallSkillInventoryHelper::TryApplyProductGrant(OfflineBackendState& state, int productId, int quantity) {
    if (quantity < 1 || !IsOnLadder(productId)) return false;
    EnsureCatalogManagersReady();
    if (PlayerData::ProductIsBallQuantity(productId)) ApplyBallCardGrant(state, productId, quantity);
    if (PlayerData::ProductIsBall(productId)) ApplyBallLevelGrant(state, productId, quantity);
    if (PlayerData::ProductIsSkillQuantity(productId)) ApplySkillCardGrant(state, productId, quantity);
    if (PlayerData::ProductIsSkill(productId)) ApplySkillLevelGrant(state, productId, quantity);
    return true;
}

void OfflineBallSkillInventoryHelper::ApplyBallCardGrant(OfflineBackendState& state, int quantityId, int delta) {
    GrantLadderCards(state, LaddersOfBalls(), quantityId, delta);
}
void OfflineBallSkillInventoryHelper::ApplyBallLevelGrant(OfflineBackendState& state, int ballId, int newLevel) {
    GrantLadderLevel(state, LaddersOfBalls(), ballId, newLevel);
}
void OfflineBallSkillInventoryHelper::ApplySkillCardGrant(OfflineBackendState& state, int quantityId, int delta) {
    GrantLadderCards(state, LaddersOfSkills(), quantityId, delta);
}
void OfflineBallSkillInventoryHelper::ApplySkillLevelGrant(OfflineBackendState& state, int skillId, int newLevel) {
    GrantLadderLevel(state, LaddersOfSkills(), skillId, newLevel);
}

// ---- Saved entries

void OfflineBallSkillInventoryHelper::SetBallState(OfflineBackendState& state, const BallObj& ball, int level,
                                                   int cardCount) {
    OfflineCardLadder(ball).Write(state, {level, cardCount});
}

void OfflineBallSkillInventoryHelper::SetSkillState(OfflineBackendState& state, const Skill& skill, int level,
                                                    int cardCount) {
    OfflineCardLadder(skill).Write(state, {level, cardCount});
}

void OfflineBallSkillInventoryHelper::SetStoredQuantity(OfflineBackendState& state, int productId, int quantity) {
    if (quantity < 1)
        RemoveStoredQuantity(state, productId);
    else
        state.SetProductQuantity(productId, quantity);
}

void OfflineBallSkillInventoryHelper::RemoveStoredQuantity(OfflineBackendState& state, int productId) {
    auto& inventory = state.inventory;
    auto last = std::ranges::find(inventory.rbegin(), inventory.rend(), productId, &OfflineInventoryEntry::productId);
    if (last != inventory.rend()) inventory.erase(std::prev(last.base()));
}

void OfflineBallSkillInventoryHelper::ReconcileInventory(OfflineBackendState& state) {
    EnsureCatalogManagersReady();
    ReconcileBallInventory(state);
    ReconcileSkillInventory(state);
}

void OfflineBallSkillInventoryHelper::ReconcileBallInventory(OfflineBackendState& state) {
    for (const OfflineCardLadder& ladder : LaddersOfBalls()) ladder.Write(state, ladder.Read(state));
}

void OfflineBallSkillInventoryHelper::ReconcileSkillInventory(OfflineBackendState& state) {
    for (const OfflineCardLadder& ladder : LaddersOfSkills()) ladder.Write(state, ladder.Read(state));
}

// ---- Sending the inventory to the game

void OfflineBallSkillInventoryHelper::AppendSessionProducts(vazizo::session_state& session,
                                                            OfflineBackendState& state) {
    ReconcileInventory(state);
    session.products.clear();
    auto list = [&](int id, int quantity) { session.products.push_back({.id = id, .quantity = quantity}); };

    for (const CardLadders& ladders : {LaddersOfBalls(), LaddersOfSkills()}) {
        for (const OfflineCardLadder& ladder : ladders) {
            auto [level, cards] = ladder.Read(state);
            if (level == 0 && ladder.id != BallsManager::kFirstBallID) continue;
            list(ladder.id, std::max(level, 1));
            list(ladder.cardsId, cards);
        }
    }
    for (const OfflineInventoryEntry& owned : state.inventory)
        if (owned.quantity > 0 && !IsOnLadder(owned.productId)) list(owned.productId, owned.quantity);
    // From the configuration: the catalogue of clothes is built only after the session has come.
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        for (const auto& [id, item] : configuration->customItemDict)
            if (item->ownedByDefault && state.GetProductQuantity(id) <= 0) list(id, 1);
}

void OfflineBallSkillInventoryHelper::ApplyClientInventoryFromState(const OfflineBackendState& state) {
    EnsureCatalogManagersReady();
    for (const OfflineCardLadder& ladder : LaddersOfBalls())
        if (auto [level, cards] = ladder.Read(state); level > 0)
            BallsManager::Get()->UpdateBallQuantity(ladder.id, level, cards);
    for (const OfflineCardLadder& ladder : LaddersOfSkills())
        if (auto [level, cards] = ladder.Read(state); level > 0)
            SkillsManager::Get()->UpdateSkillQuantity(ladder.id, cards, level);
}
