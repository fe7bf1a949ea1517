#pragma once
// Asks whether the player likes the game, before he is asked for a rating. Calls a callback once for each Setup().
#include <functional>
#include <vector>

#include "ui/UIWindow.h"

class UIRateIntermediatePopup : public UIWindow {
public:
    std::vector<engine::Ref<engine::SceneObject>> AndroidDisabledItems;

    void Setup(std::function<void()> approveBehaviour, std::function<void()> denyBehaviour);
    void OnEnter() { Enter(); }
    void Signal_OnRateRelease() { Answer(true); }
    void Signal_OnCancelRelease() { Answer(false); }
    void OnBackButtonAction() override { Signal_OnCancelRelease(); }

private:
    void Answer(bool likesIt);

    std::function<void()> approveBehaviour_, denyBehaviour_;
};
