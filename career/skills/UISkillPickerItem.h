#pragma once
// A skill in the reward picker. Chosen, it counts up the cards that it would bring.
#include <memory>

#include "economy/rewards/UIGenericItem.h"

class UICardBar;
struct Skill;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UISkillPickerItem : public UIGenericItem {
public:
    // Set by the scene
    engine::Ref<UICardBar> bar;
    engine::Ref<engine::Text> tfName, tfLevel, tfRewardAmount;
    engine::Ref<engine::UIImage> icoImage, titleBG;
    engine::Ref<engine::SceneObject> selectedFeedback;

    void SetupById(int id, bool selected, int rewardAmount) override;
    void SetSelectFeedback(bool selected) override;
    std::string GetWantedNextPage() const override { return "skills"; }
    int GetWantedNextItem() const override { return -1; }
    void RefreshBundleData() override {}
    void Signal_OnItemClicked() { TriggerItemClicked(); }
    void Signal_OnInfoStatRelease();

private:
    void SetupStatus(int extraCards);
    void AnimateToXP(int endValue);

    std::shared_ptr<Skill> currSkill_;
    int rewardAmount_ = 0;
};
