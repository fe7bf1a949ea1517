// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "match/GameplayManager.h"
#include "match/Skill.h"
#include "match/SkillsManager.h"

MISSING auto GameplayManager::OnLevelUpNotified(int level) -> void {}
MISSING auto GameplayManager::RepositionBot(int times) -> void {}
MISSING auto GameplayManager::checkStars(int score) const -> int { return {}; }
MISSING auto Skill::CostType() const -> CurrencyType { return {}; }
MISSING auto Skill::getQuantity(bool usePrev) const -> int { return {}; }
MISSING auto Skill::getQuantityForTheNextLevel() const -> int { return {}; }
MISSING auto SkillData::getLevelValueList() const -> std::vector<int> { return {}; }
MISSING auto SkillsManager::GetPossibleStatUpgradeCount() const -> int { return {}; }
MISSING auto SkillsManager::UpdatePlayerSkill(const BallObj& balldata) -> void {}
