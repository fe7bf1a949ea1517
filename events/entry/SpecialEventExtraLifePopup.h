#pragma once
// Offers one more life in an event for a video.
#include "engine/scene/Component.h"

class SpecialEventExtraLifePopup : public engine::Component {
public:
    void ExtraLifeRewardSuccess();
    void ExtraLifeFail();
};
