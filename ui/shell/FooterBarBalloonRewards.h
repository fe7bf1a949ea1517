#pragma once
// Hints at the shop's button: a balloon while free rewards are ready, and an exclamation mark.
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class FooterBarBalloonRewards : public engine::Component {
public:
    engine::Ref<engine::SceneObject> rewardBalloon, exclamationPoint;
    engine::Ref<engine::Text> rewardBalloonText;

    bool FreeRewardsBalloonIsVisible() const { return rewardBalloonVisibile_; }
    bool ExclamationPointVisible() const;

    void OnUpdatingFeedbacks();  // decides again what shows
    void HideAll();
    void HideRewardBalloon();
    void HideExclamationPoint();
    void ManageRewardBalloon();
    void ManageExclamationPoint();

    void OnChangeLanguage();

    void OnEnable() override;

private:
    static bool RewardBalloonShouldBeShown();
    bool ExclamationPointShouldBeShown();

    bool rewardBalloonVisibile_ = false;
    bool exclamationPointShown_ = false;  // has shown for free coins or a video; that happens once
};
