#pragma once
// A skill in the reward picker.
#include <memory>

#include "economy/rewards/UICardPickerItem.h"

struct Skill;

class UISkillPickerItem : public UICardPickerItem {
public:
    engine::Ref<engine::UIImage> titleBG;  // set by the scene

    std::string GetWantedNextPage() const override { return "skills"; }
    int GetWantedNextItem() const override { return -1; }
    void RefreshBundleData() override {}
    void Signal_OnInfoStatRelease();

private:
    void FindGoods() override;
    void SetupStatus(int extraCards) override;
    engine::Routine AnimateToXP(int endValue) override;

    std::shared_ptr<Skill> currSkill_;
};
