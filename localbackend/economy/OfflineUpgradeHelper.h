#pragma once
// Raises a ball or a skill by one level, if the player has the cards and can pay. Level and cards are read from
// BallsManager and SkillsManager, which change only when the reply comes.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct BallObj;
struct OfflineBackendState;
struct Skill;

struct OfflineUpgradeHelper {
    static std::shared_ptr<Skill> TryResolveSkill(std::string_view requestId);  // by its id, or the id of its cards

    // `purchaseId` becomes the id of the ball or skill, even if these fail.
    static bool TryUpgradeBall(OfflineBackendState& state, int ballId, std::string& purchaseId);
    static bool TryUpgradeSkill(OfflineBackendState& state, const Skill& skill, std::string& purchaseId);

    static void SyncBallFromClient(OfflineBackendState& state, const BallObj& ball);
    static void SyncSkillFromClient(OfflineBackendState& state, const Skill& skill);
    static std::vector<int> GetUpgradeCosts(const Skill& skill);
    static std::string DescribeUpgrade(const OfflineBackendState& state, const Skill& skill);  // for the log
};
