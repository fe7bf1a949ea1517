#pragma once
// The player's four skills: their levels and cards, what they do for striker and keeper, and their upgrades.
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "match/types.h"
#include "protocol/forward.h"

struct BallObj;
struct Skill;

class SkillsManager : public Manager<SkillsManager> {
public:
    using Skills = std::vector<std::shared_ptr<Skill>>;

    static SkillsManager* Instance() { return Get(); }

    int skillsUnlockLevel = 6;       // the player level that unlocks them
    bool waitingUpdateData = false;  // waiting for the answer to an upgrade

    void Initialize(const Skills& skills);  // as configured; the player's skills keep their levels and cards
    void OnConfigDataParsed();
    bool AreSkillsUnlocked() const;
    void ResetSkills();  // no cards, and the first level

    std::shared_ptr<Skill> GetSkill(int skillId) const { return skillsByID_.Get(skillId); }
    std::shared_ptr<Skill> GetSkillByQuantityId(int quantityId) const { return skillsByQuantityID_.Get(quantityId); }
    std::shared_ptr<Skill> GetSkillByType(SkillTypes skillType) const;  // the first of its kind, or nullptr
    const Skills& GetAllSkills() const { return skillsList_; }
    const std::vector<SkillTypes>& GetSkillsTypesList() const { return skillTypeList_; }
    std::vector<int> GetSkillIds() const;
    int GetPossibleStatUpgradeCount() const;  // skills whose cards allow a higher level
    int Upgrades(SkillTypes skillType) const;
    float GetSkillTotalValue(SkillTypes skillType) const;

    void UpdateSkillQuantity(int skillId, int quantity);
    void UpdateSkillQuantity(int skillId, int quantity, int level);
    void UpdateSkillQuantityByQuantityId(int quantityId, int quantity);

    // Sets the values of striker and keeper: the values of the ball (the current one, or `balldata`) plus the upgrades.
    void UpdatePlayerSkill();
    void UpdatePlayerSkill(const BallObj& balldata);

    void SendUpgradeSkill(int skillproductid);  // the product id of the skill's cards
    void OnUpgradeSkillResults(const vazizo::purchase_other_result& data);
    void OnUpgradeSkillError(int skillId) const;

    std::string printSkill() const { return Print(0); }
    std::string printSkillCheat() const { return Print(1); }

private:
    void Apply(const BallObj& ball) const;
    void Upgrade(Skill& skill);
    void SendAchievementEvent(const Skill& skill) const;
    std::string Print(int levelsMore) const;

    ConfigTable<int, Skill> skillsByID_, skillsByQuantityID_;  // by product id, and by the product id of their cards
    Skills skillsList_;
    std::vector<SkillTypes> skillTypeList_;
};
