#pragma once
// The text on the main page's button to the leaderboards, with the time left in this week's competition. Without a
// connection the button is disabled. The local backend never ends a week, so there is no countdown with it.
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
    void Signal_OnRelease() {}  // UIUserPanel opens the leaderboards

    void OnCreate() override;
    void OnEnable() override { Setup(); }
    void OnFrame() override;

private:
    void SetOn(bool on);
    void ShowTimeLeft();

    engine::Vector3 labelPos_;
    bool isOn_ = true, competitionEnded_ = false;
    double updateTimer_ = -1;  // game time of the countdown's last update
};
