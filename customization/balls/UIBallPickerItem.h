#pragma once
// A ball in the reward picker. Chosen, it counts up the cards that it would bring.
#include <memory>

#include "economy/rewards/UIGenericItem.h"
#include "engine/scene/Routine.h"

class UIBallStats;
class UICardBar;
struct BallObj;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIBallPickerItem : public UIGenericItem {
public:
    // Set by the scene
    engine::Ref<UICardBar> bar;
    engine::Ref<UIBallStats> stats;
    engine::Ref<engine::Text> tfName, tfLevel, tfRewardAmount;
    engine::Ref<engine::UIImage> icoImage, iconBackground;
    engine::Ref<engine::SceneObject> selectedFeedback;

    void SetupById(int id, bool selected, int rewardAmount) override;
    void SetSelectFeedback(bool selected) override;
    std::string GetWantedNextPage() const override { return "balls"; }
    int GetWantedNextItem() const override { return itemId; }
    void RefreshBundleData() override;
    void Signal_OnItemClicked() { TriggerItemClicked(); }

private:
    void SetupStatus(int extraCards);
    engine::Routine AnimateToXP(int endValue);

    std::shared_ptr<BallObj> ballObj_;
    int rewardAmount_ = 0;
    bool iconReady_ = false;
};
