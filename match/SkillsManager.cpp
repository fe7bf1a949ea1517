#include "match/SkillsManager.h"

#include "match/Skill.h"

DESCRIBE(SkillsManager) {}

void SkillsManager::Initialize(const Skills& skills) {
    auto before = std::exchange(skillsByID_, {});
    skillsByQuantityID_.clear();
    for (const auto& configured : skills) {
        auto skill = std::make_shared<Skill>(*configured);
        if (auto old = before.Get(skill->ID)) {
            skill->PrevQuantity = old->PrevQuantity;
            skill->Quantity = old->Quantity;
            skill->Level = old->Level;
        }
        skillsByID_.Set(skill->ID, skill);
        skillsByQuantityID_.Set(skill->skillData->QuantityId, skill);
    }
}

void SkillsManager::UpdateSkillQuantity(int skillId, int quantity, int level) {
    auto skill = GetSkill(skillId);
    if (!skill) return;
    skill->PrevQuantity = std::exchange(skill->Quantity, quantity);
    skill->Level = level;
}

void SkillsManager::UpdateSkillQuantityByQuantityId(int quantityId, int quantity) {
    if (auto skill = GetSkillByQuantityId(quantityId)) UpdateSkillQuantity(skill->ID, quantity, skill->Level);
}
