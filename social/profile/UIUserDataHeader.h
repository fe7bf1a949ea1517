#pragma once
#include "engine/scene/Component.h"

// Name, level, flag and cups of a profile.
class UIUserDataHeader : public engine::Component {
public:
    void ApplyCountryFlagFeatureLayout();
};
