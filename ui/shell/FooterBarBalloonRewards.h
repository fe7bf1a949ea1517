#pragma once
// What lures players to the shop's button: a balloon over rewards that are free now, and an exclamation mark.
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

    void OnUpdatingFeedbacks();  // decides anew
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
    bool exclamationPointShown_ = false;  // for free coins or videos: once is enough
};
