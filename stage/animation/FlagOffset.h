#pragma once
// Starts a flag's clip anywhere, so that neighbours don't wave as one.
#include <string>

#include "engine/scene/Component.h"

class FlagOffset : public engine::Component {
public:
    std::string animName;  // none, or an unknown one: the default clip

    void OnEnable() override;
};
