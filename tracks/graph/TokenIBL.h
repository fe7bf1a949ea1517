#pragma once
// A light probe on a token. Objects on the token get its light (TrackDataIBL).
#include <vector>

#include "core/lighting/Convolution.h"
#include "engine/scene/Component.h"

namespace Vosk::Tracks {

class TokenIBL : public engine::Component {
public:
    std::vector<engine::Vector3> sh, spec;  // nine coefficients each, diffuse and specular, in the token's local space
    IBL::Harmonics worldSh{}, worldSpec{};

    void OnMove();  // call after its object has turned
    void OnCreate() override { OnMove(); }
};

}  // namespace Vosk::Tracks
