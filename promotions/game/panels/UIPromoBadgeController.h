#pragma once
// A small badge that appears and disappears with the states "Enter" and "Exit" of its animator.
#include "engine/scene/Component.h"

class UIPromoBadgeController : public engine::Component {
public:
    enum class BadgeType { MINI, MAXI };

    bool isVisibilityLocked = false;  // it stays hidden

    void OnShow();
    void Hide();
    void StartExitAnim();
    float GetExitAnimationDuration() const;  // seconds
};
