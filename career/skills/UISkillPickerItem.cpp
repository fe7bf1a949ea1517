#include "career/skills/UISkillPickerItem.h"

#include "career/skills/UISkillItem.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/skills/SkillsManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UISkillPickerItem, UIGenericItem) {
    FIELDS(bar, tfName, tfLevel, tfRewardAmount, icoImage, titleBG, selectedFeedback);
    METHODS(Signal_OnItemClicked, Signal_OnInfoStatRelease);
}

void UISkillPickerItem::SetupById(int id, bool selected, int rewardAmount) {
    itemId = id;
    productType = ProductType::skill;
    isSelected = selected;
    currSkill_ = SkillsManager::Get()->GetSkill(id);
    rewardAmount_ = rewardAmount;
    ShowText(tfRewardAmount, engine::Str("x", rewardAmount));
    SetupStatus(selected ? rewardAmount : 0);
}

void UISkillPickerItem::SetupStatus(int extraCards) {
    StopAllRoutines();
    Show(selectedFeedback, isSelected);
    if (!currSkill_) return;
    const SkillData& data = *currSkill_->skillData;
    icoImage->SetSprite(data.SkillIcon());
    ShowText(tfName, data.SkillTitle());
    ShowNumber(tfLevel, currSkill_->Level);
    titleBG->SetColor(data.SkillColor.WithAlpha(0.8f));
    UICardBar::Count count = UISkillItem::CountOf(*currSkill_, false);
    count.have += extraCards;
    bar->Show(count, data.SkillColor);
}

void UISkillPickerItem::SetSelectFeedback(bool selected) {
    isSelected = selected;
    SetupStatus(0);
    if (selected) AnimateToXP(bar->Shown() + rewardAmount_);
}

void UISkillPickerItem::AnimateToXP(int endValue) {
    if (currSkill_ && Owner().IsActive() && !UISkillItem::CountOf(*currSkill_, false).isMax)
        StartRoutine(bar->CountUp(endValue, false));
}

void UISkillPickerItem::Signal_OnInfoStatRelease() {
    UISound::Click();
    UIRoot::Instance()->ShowInfoSingleStatPanel(currSkill_);
}
