#pragma once
// Power, accuracy and curve of a ball, as five ticks each. A row has the children "tfStatLabel",
// "stat_tick_backgorund", "stat_tick_active" and "stat_tick_upgrade".
#include "engine/scene/Component.h"

struct BallObj;

class UIBallStats : public engine::Component {
public:
    engine::Ref<engine::SceneObject> Stat1, Stat2, Stat3;

    // `asUnlocked`: a ball that the player doesn't own is shown at its first level.
    void Show(const BallObj& ball, bool asUnlocked, bool withUpgrade) const;
};
