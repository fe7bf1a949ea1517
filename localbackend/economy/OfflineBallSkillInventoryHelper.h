#pragma once
// Keeps the saved levels and cards of balls and skills in step with the game's catalogues.
#include "protocol/forward.h"

struct BallObj;
struct OfflineBackendState;
struct Skill;

struct OfflineBallSkillInventoryHelper {
    static void EnsureCatalogManagersReady();

    // False for anything but balls, skills and their cards. Ids that the catalogues don't know change nothing.
    static bool TryApplyProductGrant(OfflineBackendState& state, int productId, int quantity);
    static void ApplyBallCardGrant(OfflineBackendState& state, int quantityId, int delta);
    static void ApplyBallLevelGrant(OfflineBackendState& state, int ballId, int newLevel);
    static void ApplySkillCardGrant(OfflineBackendState& state, int quantityId, int delta);
    static void ApplySkillLevelGrant(OfflineBackendState& state, int skillId, int newLevel);

    static void SetBallState(OfflineBackendState& state, const BallObj& ball, int level, int cardCount);
    static void SetSkillState(OfflineBackendState& state, const Skill& skill, int level, int cardCount);
    static void SetStoredQuantity(OfflineBackendState& state, int productId, int quantity);  // below 1: no entry
    static void RemoveStoredQuantity(OfflineBackendState& state, int productId);

    static void ReconcileInventory(OfflineBackendState& state);  // adds a missing level or missing cards
    static void ReconcileBallInventory(OfflineBackendState& state);
    static void ReconcileSkillInventory(OfflineBackendState& state);

    // All that is owned, with what everybody has from the start: the first ball, and the plain clothes.
    static void AppendSessionProducts(vazizo::session_state& session, OfflineBackendState& state);
    static void ApplyClientInventoryFromState(const OfflineBackendState& state);  // to BallsManager and SkillsManager
};
