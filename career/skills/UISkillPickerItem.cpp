#include "career/skills/UISkillPickerItem.h"

#include "career/skills/UISkillItem.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/skills/SkillsManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UISkillPickerItem, UICardPickerItem) {
    FIELDS(titleBG);
    METHODS(Signal_OnInfoStatRelease);
}

void UISkillPickerItem::FindGoods() {
    productType = ProductType::skill;
    currSkill_ = SkillsManager::Get()->GetSkill(itemId);
}

void UISkillPickerItem::SetupStatus(int extraCards) {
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

engine::Routine UISkillPickerItem::AnimateToXP(int endValue) {
    if (currSkill_ && !UISkillItem::CountOf(*currSkill_, false).isMax) co_await bar->CountUp(endValue, false);
}

void UISkillPickerItem::Signal_OnInfoStatRelease() {
    UISound::Click();
    UIRoot::Instance()->ShowInfoSingleStatPanel(currSkill_);
}
