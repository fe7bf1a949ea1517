#pragma once
// Keeps its object's animator in step with another one, in the states that it is told to mirror.
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

class DynamicAnimatorSyncher : public engine::Component {
public:
    struct LayerToLayer {
        int masterLayer = 0, slaveLayer = 0;
        std::string slaveDefaultAnimation;  // played in the master's other states; empty: it goes on as it was
        std::vector<std::string> animationsToMirror;
    };

    engine::Ref<engine::Animator> masterAnimator;
    std::vector<LayerToLayer> masterToSlaveLayers;

    std::string ToString() const;

    void OnLateFrame() override;

private:
    struct Played {
        int masterState = 0;
        bool isDefault = false;
    };

    void Mirror(const LayerToLayer& layers, engine::Animator& slave);

    std::map<int, Played> playedByLayer_;
};
