#pragma once
// A small badge that comes and goes by the states "Enter" and "Exit" of its animator.
#include "engine/scene/Component.h"

class UIPromoBadgeController : public engine::Component {
public:
    enum class BadgeType { MINI, MAXI };

    bool isVisibilityLocked = false;  // it stays away

    void OnShow();
    void Hide();
    void StartExitAnim();
    float GetExitAnimationDuration() const;  // seconds
};
