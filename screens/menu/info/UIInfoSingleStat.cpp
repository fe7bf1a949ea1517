#include "screens/menu/info/UIInfoSingleStat.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/skills/Skill.h"
#include "ui/Show.h"

DESCRIBE(UIInfoSingleStat, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfLevel, tfLevelUpDescr, bgTitle, icon);
    METHODS(OnShow);
}

void UIInfoSingleStat::OnShow(std::shared_ptr<Skill> skill) {
    const SkillData& data = *skill->skillData;
    const bool isAtMax = skill->Level == data.MaxLevel();
    tfTitle->SetText(Translate(data.TitleTag));
    tfDescr->SetText(Translate(data.DescTag));
    tfLevel->SetText(Translate(isAtMax ? "current_level_max" : "current_level", skill->Level));
    tfLevelUpDescr->SetText(LevelUpText(*skill));
    Show(tfLevelUpDescr, !isAtMax);
    bgTitle->SetColor(data.SkillColor);
    icon->SetSprite(data.SkillIcon());
    Enter();
}

std::string UIInfoSingleStat::LevelUpText(const Skill& skill) {
    const int lacking = skill.getQuantityForTheNextLevel() - skill.getQuantity(false);
    if (lacking < 1)
        return Translate("stats_levelup_description_" + engine::Lower(engine::NameOf(skill.Skilltype())), lacking);
    return Translate(lacking == 1 ? "stat_levelup_description_single" : "stat_levelup_description", lacking);
}
