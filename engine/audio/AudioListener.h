#pragma once
#include "engine/scene/Component.h"

namespace engine {

// The ear. Of several, the one that was enabled last hears; without any it is at the origin.
class AudioListener : public Component {
public:
    static const AudioListener* Current();
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
