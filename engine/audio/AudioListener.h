#pragma once
#include "engine/scene/Component.h"

namespace engine {

// The place from which sounds are heard. Of several, the one that was enabled last counts; without any, the origin.
class AudioListener : public Component {
public:
    static const AudioListener* Current();
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
