#pragma once
// The card of a skill: its level, its cards, and the button that upgrades it.
#include <memory>

#include "customization/balls/UIUpgradeCard.h"
#include "match/skills/Skill.h"
#include "ui/widgets/UICardBar.h"

struct UISkillItemData {
    bool isWantMore = false;
    SkillTypes skillType = SkillTypes::POWER;
};

class UISkillItem : public UIUpgradeCard {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> titleBG;
    engine::Ref<engine::SceneObject> SelectedFeedback;

    UISkillItemData skillItemData;
    std::shared_ptr<Skill> currSkill;

    void Setup(UISkillItemData data, bool usePrevExp);  // `usePrevExp`: without the cards that came last
    void SetupStatus(bool usePrevExp);
    void AnimateExpFromPrevToCurrent();
    bool IsAnimating() const { return addingExp; }

    void Signal_OnSkillUpgradeRelease();
    void Signal_OnInfoStatRelease();

    static UICardBar::Count CountOf(const Skill& skill, bool usePrevExp);

private:
    int Level() const override { return currSkill->Level; }
    bool IsWaitingForAnswer() const override;
    void ToggleUpgradeUi(bool canUpgrade);
    engine::Routine UpgradingStat();
    engine::Routine AddExp();
};
