#include "match/skills/SkillsManager.h"

#include <utility>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "engine/base/Log.h"
#include "localbackend/OfflineBackendService.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/skills/Skill.h"
#include "net/ServerConnection.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/purchase_other_result.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(SkillsManager) {
    METHODS(OnConfigDataParsed, AreSkillsUnlocked, GetPossibleStatUpgradeCount);
}

// --- The tables

void SkillsManager::Initialize(const Skills& skills) {
    auto before = std::exchange(skillsByID_, {});
    skillsByQuantityID_.clear();
    skillsList_.clear();
    skillTypeList_.clear();
    for (const auto& configured : skills) {
        auto skill = before.Get(configured->ID);  // keeps the same object, since cards on the screen refer to it
        if (!skill) skill = std::make_shared<Skill>(*configured);
        skill->skillData = configured->skillData;
        skill->Type = configured->Type;
        skill->IsUpgrading = false;  // requests of the last session get no answer in a new one
        skillsByID_.Set(skill->ID, skill);
        skillsByQuantityID_.Set(skill->skillData->QuantityId, skill);
        if (!GetSkillByType(skill->Type)) skillTypeList_.push_back(skill->Type);
        skillsList_.push_back(skill);
    }
    OnConfigDataParsed();  // this manager may have been created after the configuration was read
}

void SkillsManager::OnConfigDataParsed() {
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        skillsUnlockLevel = configuration->GetGeneralParameter("skillsUnlockLevel", 6);
}

bool SkillsManager::AreSkillsUnlocked() const {
    return PlayerData::Instance()->userData.Level() >= skillsUnlockLevel;
}

std::shared_ptr<Skill> SkillsManager::GetSkillByType(SkillTypes skillType) const {
    const auto found = std::ranges::find(skillsList_, skillType, &Skill::Type);
    return found == skillsList_.end() ? nullptr : *found;
}

std::vector<int> SkillsManager::GetSkillIds() const {
    std::vector<int> ids;
    for (const auto& skill : skillsList_) ids.push_back(skill->ID);
    return ids;
}

int SkillsManager::GetPossibleStatUpgradeCount() const {
    return static_cast<int>(
        std::ranges::count_if(skillTypeList_, [&](SkillTypes kind) { return GetSkillByType(kind)->CanLevelUp(); }));
}

float SkillsManager::GetSkillTotalValue(SkillTypes skillType) const {
    float total = 0;
    for (const auto& skill : skillsList_)
        if (skill->Type == skillType) total += skill->skillValue * static_cast<float>(skill->Quantity);
    const auto first = GetSkillByType(skillType);
    return first ? engine::Clamp(total, 0.0f, static_cast<float>(first->skillData->MaxLevel())) : 0;
}

std::string SkillsManager::Print(int levelsMore) const {
    std::string text;
    for (const auto& skill : skillsList_)
        text += engine::Str(engine::NameOf(skill->Type), "  ", skill->Level + levelsMore, "  ");
    return text;
}

// --- Cards and levels

void SkillsManager::ResetSkills() {
    for (const auto& skill : skillsList_) skill->Quantity = 0, skill->Level = 1;
}

void SkillsManager::UpdateSkillQuantity(int skillId, int quantity) {
    if (auto skill = GetSkill(skillId)) UpdateSkillQuantity(skillId, quantity, skill->Level);
}

void SkillsManager::UpdateSkillQuantity(int skillId, int quantity, int level) {
    if (auto skill = GetSkill(skillId)) {
        skill->PrevQuantity = std::exchange(skill->Quantity, quantity);
        skill->Level = level;
    }
    UpdatePlayerSkill();
}

void SkillsManager::UpdateSkillQuantityByQuantityId(int quantityId, int quantity) {
    if (auto skill = GetSkillByQuantityId(quantityId)) UpdateSkillQuantity(skill->ID, quantity);
}

// --- The effects of skills

int SkillsManager::Upgrades(SkillTypes skillType) const {
    const auto skill = GetSkillByType(skillType);
    return skill ? skill->Level - 1 : 0;
}

void SkillsManager::Apply(const BallObj& ball) const {
    GameplayManager* match = GameplayManager::Get();
    if (!match) return;
    const StateData& data = match->GetStateData();
    data.playerShots->ballAccuracy = ball.SkillAccuracy + Upgrades(SkillTypes::ACCURACY);
    data.playerShots->ballPower = ball.SkillPower + Upgrades(SkillTypes::POWER);
    data.playerShots->ballCurve = ball.SkillCurve + Upgrades(SkillTypes::CURVE);
    data.goalkeeper->glovesSkill = 1 + Upgrades(SkillTypes::GLOVES);
}

void SkillsManager::UpdatePlayerSkill() {
    if (const BallsManager* balls = BallsManager::Get(); balls && balls->CurrentBall) Apply(*balls->CurrentBall);
}

void SkillsManager::UpdatePlayerSkill(const BallObj& balldata) {
    Apply(balldata);
    if (const UIRoot* root = UIRoot::Instance(); root && root->HubPage.IsActive())
        root->HubPage.Object()->Broadcast("UpdateSkillsValues");
}

// --- Upgrades

void SkillsManager::SendUpgradeSkill(int skillproductid) {
    waitingUpdateData = true;
    ServerConnection::Instance()->PurchaseOtherProduct(std::to_string(skillproductid), "");
}

void SkillsManager::OnUpgradeSkillResults(const vazizo::purchase_other_result& data) {
    int id = 0;
    const auto skill = engine::Parse(data.purchase_id.value_or(""), id) ? GetSkill(id) : nullptr;
    if (skill) skill->IsUpgrading = false;
    if (skill && data.result == vazizo::purchase_other_result::result_enum::success)
        Upgrade(*skill);
    else
        OnUpgradeSkillError(id);
    waitingUpdateData = false;

    const UIRoot* root = UIRoot::Instance();
    if (root && root->ShopScrollerPage.IsActive())
        if (auto* deals = RididizaDailyDealsManager::GetInstance()) deals->RequestAllDealUpdate();
    if (UIManager* screens = UIManager::Get()) screens->Owner().Broadcast("UpdateInterface");
}

void SkillsManager::Upgrade(Skill& skill) {
    PlayerData& player = *PlayerData::Instance();
    if (*ServerConnection::UseOfflineBackend)
        OfflineBackendService::SynchronizeCurrencyBalances();
    else if (skill.CostType() == CurrencyType::HardCurrency)
        player.SpendHardCurrency(skill.UpgradeCost());
    else
        player.SpendSoftCurrency(skill.UpgradeCost());
    ++skill.Level;
    UpdatePlayerSkill();
    SendAchievementEvent(skill);
}

void SkillsManager::SendAchievementEvent(const Skill& skill) const {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements) return;
    using enum SkillTypes;
    const int power = Upgrades(POWER), accuracy = Upgrades(ACCURACY), curve = Upgrades(CURVE),
              gloves = Upgrades(GLOVES);
    achievements->AchievementEvent("stat_upgrade", {{"statType", static_cast<int>(skill.Type)},
                                                    {"statId", skill.ID},
                                                    {"statLevel", skill.Level},
                                                    {"upgradeCost", skill.UpgradeCost()},
                                                    {"powerUpgradeCount", power},
                                                    {"accuracyUpgradeCount", accuracy},
                                                    {"curveUpgradeCount", curve},
                                                    {"glovesUpgradeCount", gloves},
                                                    {"totalStatUpgradeCount", power + accuracy + curve + gloves}});
}

void SkillsManager::OnUpgradeSkillError(int skillId) const {
    engine::Log::Warning(engine::Str("[skill] OnUpgradeSkillError ", skillId));
}
