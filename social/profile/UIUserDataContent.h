#pragma once
#include "engine/scene/Component.h"

// The statistics of a profile.
class UIUserDataContent : public engine::Component {
public:
    void ApplyFeatureFlags();
};
