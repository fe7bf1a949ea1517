#pragma once
// Lights its object by the probe of the token that it is on, blending from one probe to the next. Its renderers'
// materials get "_IBL_SHAr" to "_IBL_SHC", "_IBL_SpecAr" to "_IBL_SpecC", and in "_IBL_SHFactor" how much of this light
// to use: that fades in at a probe, and out where there is none. It needs a TrackData on its object or above.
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

    void Reset();  // no probe, and no light of the track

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
    engine::Ref<TokenIBL> probe_;      // of that token
    engine::Ref<TokenIBL> currProbe_;  // that the blend goes to
    Light prev_, curr_, next_;
    bool prevIsValid_ = false, nextIsValid_ = false;
    float share_ = 0;       // of the track's light
    float progress_ = 0;    // of the blend
    double timestamp_ = 0;  // game time of its last step
};

}  // namespace Vosk::Tracks
