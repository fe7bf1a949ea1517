#pragma once
// The words on the main page's button to the leaderboards: how long this week's competition still runs. Without a
// connection the button rests; with the local backend, which ends no week, nothing counts down.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class UIWeeklyCompetition : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfLabel, tfTimer;
    engine::Ref<engine::Button> button;
    engine::Vector3 labelDisabledPos{0, 4, 0};

    void Setup();
    void Signal_OnRelease() {}  // the player's strip opens the boards

    void OnCreate() override;
    void OnEnable() override { Setup(); }
    void OnFrame() override;

private:
    void SetOn(bool on);
    void ShowTimeLeft();

    engine::Vector3 labelPos_;
    bool isOn_ = true, competitionEnded_ = false;
    double updateTimer_ = -1;  // game time of the last look at the clock
};
