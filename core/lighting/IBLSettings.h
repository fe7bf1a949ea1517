#pragma once
// How bright the light from all around is shown.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

namespace Vosk::IBL {

class IBLSettings : public engine::Component {
public:
    static inline engine::PerRun<engine::Ref<IBLSettings>> current;  // applied last; or none

    float exposure = 1;
};

}  // namespace Vosk::IBL
