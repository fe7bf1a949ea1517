#pragma once
// A row of the achievements' list: the next objective, the player's progress, and the reward to collect.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "progression/achievements/Achievement.h"

namespace engine {
class Button;
class ClipPlayer;
class Sprite;
class Text;
class UIImage;
}  // namespace engine
class UIBar;
class UIIconGroup;

class UIAchievementItem : public engine::Component {
public:
    struct IconColorSet {
        std::shared_ptr<const engine::Sprite> icon;
        engine::Color color;
        engine::Ref<engine::SceneObject> effect;  // a template, or nullptr
    };

    // Set by the scene. The animator on the same object has the states "ShowReward" and "CollectState".
    engine::Ref<engine::Text> TitleText, DescText, DescSingleText, StatusText, tfRewardAmount;
    engine::Ref<UIBar> StatusBar;
    engine::Ref<engine::UIImage> CupIcon, RewardIcon;
    engine::Ref<engine::ClipPlayer> cupAnimation;
    std::vector<IconColorSet> cupIconColorSets;  // by the number of collected levels
    engine::Ref<UIIconGroup> IconGroup;
    engine::Ref<engine::SceneObject> WithProgress, Single, Completed, NotCompleted;
    std::shared_ptr<const engine::Sprite> softCurrencyIcon, hardCurrencyIcon;
    engine::Ref<engine::Button> collectButton;
    engine::Ref<engine::SceneObject> collectLoading;

    void Setup(std::shared_ptr<Achievement> achievement, bool otherUserData);
    void Empty();
    void Refresh(bool instantiateFxes, bool animationAtStart);
    void OnAchievementClaimFailed(int levelId);

    void Signal_OnCollectRelease();
    void Signal_OnCheatRelease();  // for developers: up to the next level

    void OnEnable() override { Refresh(false, false); }

private:
    void ShowProgress();
    void ShowCup(bool withEffect, bool animated);
    void ShowReward();
    void OnCompleted();
    void OnRewardCollected(const Achievement::AchiReward& reward);
    engine::Routine AnimateCollect(Achievement::AchiReward reward);

    std::shared_ptr<Achievement> achievement_;
    bool otherUserData_ = false;
    engine::Ref<engine::SceneObject> effect_;
    engine::RoutineHandle collecting_;
};
