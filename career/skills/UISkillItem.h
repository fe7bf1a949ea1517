#pragma once
// The card of a skill.
#include "engine/scene/Component.h"
#include "match/Skill.h"

struct UISkillItemData {
    bool isWantMore = false;
    SkillTypes skillType = SkillTypes::POWER;
};

class UISkillItem : public engine::Component {
public:
    void Setup(UISkillItemData skillItemData, bool usePrevExp);
    void AnimateExpFromPrevToCurrent();
};
