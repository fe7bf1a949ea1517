#pragma once
// A cell of the reward picker for cards of a ball or a skill. When selected, its bar counts up by those cards.
#include "economy/rewards/UIGenericItem.h"
#include "engine/scene/Routine.h"

class UICardBar;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UICardPickerItem : public UIGenericItem {
public:
    // Set by the scene
    engine::Ref<UICardBar> bar;
    engine::Ref<engine::Text> tfName, tfLevel, tfRewardAmount;
    engine::Ref<engine::UIImage> icoImage;
    engine::Ref<engine::SceneObject> selectedFeedback;

    void SetupById(int id, bool selected, int rewardAmount) override;
    void SetSelectFeedback(bool selected) override;
    void Signal_OnItemClicked() { TriggerItemClicked(); }

protected:
    virtual void FindGoods() = 0;                  // the ball or skill of itemId
    virtual void SetupStatus(int extraCards) = 0;  // shows level and cards as if there were `extraCards` more
    virtual engine::Routine AnimateToXP(int endValue) = 0;

private:
    void ShowStatus(int extraCards);

    int rewardAmount_ = 0;
};
