#pragma once
// The player's skills: their levels and cards.
#include "config/ConfigTable.h"
#include "core/Manager.h"

struct Skill;

class SkillsManager : public Manager<SkillsManager> {
public:
    using Skills = std::vector<std::shared_ptr<Skill>>;

    void Initialize(const Skills& skills);  // as configured; those that the player has keep their levels and cards

    std::shared_ptr<Skill> GetSkill(int skillId) const { return skillsByID_.Get(skillId); }
    std::shared_ptr<Skill> GetSkillByQuantityId(int quantityId) const { return skillsByQuantityID_.Get(quantityId); }
    void UpdateSkillQuantity(int skillId, int quantity, int level);
    void UpdateSkillQuantityByQuantityId(int quantityId, int quantity);
    int GetPossibleStatUpgradeCount() const;  // skills whose cards allow a higher level

private:
    ConfigTable<int, Skill> skillsByID_, skillsByQuantityID_;  // by product id, and by that of their cards
};
