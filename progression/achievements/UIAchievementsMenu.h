#pragma once
// The page of achievements.
#include "engine/scene/Component.h"

class UIAchievementsMenu : public engine::Component {
public:
    void InvalidateAchievementsUI();  // closes it, and forgets its list
};
