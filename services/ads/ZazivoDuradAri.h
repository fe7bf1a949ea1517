#pragma once
// Videos that the player is rewarded for.
#include "engine/scene/Component.h"

class ZazivoDuradAri : public engine::Component {
public:
    static ZazivoDuradAri* Instance();

    bool ShouldShowVideoButtonForProgressiveRewards() const;
    bool IsProgressivePrizeCompleted() const;
};
