#pragma once
// Lights its object with the probe of the token on which it is, and blends from one probe to the next. Sets "_IBL_SHAr"
// to "_IBL_SHC" and "_IBL_SpecAr" to "_IBL_SpecC" in its renderers' materials, and in "_IBL_SHFactor" the strength of
// this light, which fades in at a probe and out where there is none. Needs a TrackData on its object or above.
#include <vector>

#include "core/lighting/Convolution.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace Vosk::Tracks {

class Token;
class TokenIBL;
class TrackData;

class TrackDataIBL : public engine::Component {
public:
    float lerpTime = 1;  // seconds of game time

    void Reset();  // forgets the current probe and its light

    void OnCreate() override;
    void OnLateFrame() override;

private:
    struct Light {
        IBL::Harmonics sh{}, spec{};
    };
    void BeginBlend();
    void Blend();
    void Apply() const;

    engine::Ref<TrackData> trackData_;
    std::vector<engine::Ref<engine::Renderer>> renderers_;
    engine::Ref<Token> token_;
    engine::Ref<TokenIBL> probe_;      // the probe of `token_`, or nullptr
    engine::Ref<TokenIBL> currProbe_;  // target of the blend
    Light prev_, curr_, next_;
    bool prevIsValid_ = false, nextIsValid_ = false;
    float share_ = 0;       // strength of the track's light, 0 to 1
    float progress_ = 0;    // progress of the blend, from 0
    double timestamp_ = 0;  // game time of the last update
};

}  // namespace Vosk::Tracks
