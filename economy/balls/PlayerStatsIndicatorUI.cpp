#include "economy/balls/PlayerStatsIndicatorUI.h"

#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"

DESCRIBE(PlayerStatsIndicatorUI) {
    FIELDS(accuracy, power, curve, goalkeep, total, info);
    METHODS(UpdateSkillsValues, LocalizeTexts);
}

static void NameStatRow(const engine::SceneObject* row, const char* key) {
    const engine::SceneObject* name = row ? row->FindChild("name") : nullptr;
    if (auto* label = name ? name->Get<engine::Text>() : nullptr) label->SetKey(key);
}

static void FillStatRow(const engine::SceneObject* row, int own, int ofBall) {
    constexpr engine::Color kOwn{1, 0.92156863f, 0.015686275f, 1}, kOfBall{0, 1, 0, 1}, kNone{0, 0, 0, 0};
    const engine::SceneObject* ticks = row ? row->FindChild("stat_tick_active") : nullptr;
    for (int i = 0; ticks && i < ticks->ChildCount(); ++i)
        if (auto* tick = ticks->Child(i)->Get<engine::Graphic>())
            tick->SetColor(i < own ? kOwn : i < own + ofBall ? kOfBall : kNone);
}

void PlayerStatsIndicatorUI::LocalizeTexts() {
    NameStatRow(accuracy, "ball_accuracy");
    NameStatRow(power, "ball_power");
    NameStatRow(curve, "ball_curve");
    NameStatRow(goalkeep, "stat_gloves");
    if (info) info->SetKey("stats_group_info");
    if (total) total->SetKey("stats_group_total");
}

void PlayerStatsIndicatorUI::UpdateSkillsValues() {
    const auto& skills = SkillsManager::Get()->GetAllSkills();
    const auto& ball = BallsManager::Get()->CurrentBall;
    if (skills.size() < 4 || !ball) return;
    FillStatRow(power, skills[0]->Level, ball->SkillPower);
    FillStatRow(accuracy, skills[1]->Level, ball->SkillAccuracy);
    FillStatRow(curve, skills[2]->Level, ball->SkillCurve);
    FillStatRow(goalkeep, skills[3]->Level, 0);
}

engine::SceneObject* PlayerStatsIndicatorUI::GetLastFreeItem(const engine::SceneObject* skill, int id) const {
    const auto& skills = SkillsManager::Get()->GetAllSkills();
    const engine::SceneObject* ticks = skill ? skill->FindChild("stat_tick_active") : nullptr;
    return ticks && id >= 0 && id < std::ssize(skills) ? ticks->Child(skills[id]->Level - 1) : nullptr;
}
