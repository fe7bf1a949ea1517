#pragma once
// Starts a flag's clip at a random time, so that neighbouring flags don't wave in step.
#include <string>

#include "engine/scene/Component.h"

class FlagOffset : public engine::Component {
public:
    std::string animName;  // none, or an unknown one: the default clip

    void OnEnable() override;
};
