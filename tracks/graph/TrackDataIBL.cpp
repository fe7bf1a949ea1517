#include "tracks/graph/TrackDataIBL.h"

#include "core/lighting/IBLSettings.h"
#include "core/TimeManager.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"
#include "tracks/graph/TokenIBL.h"
#include "tracks/graph/TrackData.h"

namespace Vosk::Tracks {

DESCRIBE(TrackDataIBL) {
    FIELDS(lerpTime);
    METHODS(Reset);
}

void TrackDataIBL::OnCreate() {
    for (engine::Renderer* renderer : Owner().GetAllBelow<engine::Renderer>(true)) renderers_.emplace_back(renderer);
    Reset();
}

void TrackDataIBL::Reset() {
    prevIsValid_ = nextIsValid_ = false;
    token_ = nullptr;
    probe_ = currProbe_ = nullptr;
    share_ = progress_ = 0;
    timestamp_ = TimeManager::time();
}

void TrackDataIBL::OnLateFrame() {
    if (!trackData_) trackData_ = Owner().GetAbove<TrackData>();
    Token* token = trackData_ ? trackData_->Token() : nullptr;
    if (!token) return;
    if (token != token_.Get()) {
        token_ = token;
        probe_ = token->Get<TokenIBL>();
    }
    if (probe_.Get() == currProbe_.Get())
        Blend();
    else
        BeginBlend();
    timestamp_ = TimeManager::time();
    Apply();
}

// Blends from the current light. The first probe's light is used at once, and only its strength fades in.
void TrackDataIBL::BeginBlend() {
    prevIsValid_ = currProbe_;
    nextIsValid_ = probe_;
    next_ = probe_ ? Light{probe_->worldSh, probe_->worldSpec} : Light{};
    if (!prevIsValid_) curr_ = next_;
    prev_ = curr_;
    progress_ = 0;
    currProbe_ = probe_;
}

void TrackDataIBL::Blend() {
    const float step = lerpTime > 0 ? (TimeManager::time() - timestamp_) / lerpTime : 1;
    share_ = engine::Clamp01(share_ + (nextIsValid_ ? step : -step));
    if (!prevIsValid_ || !nextIsValid_) return;
    progress_ += step;
    for (size_t i = 0; i < curr_.sh.size(); ++i) {
        curr_.sh[i] = engine::Lerp(prev_.sh[i], next_.sh[i], progress_);
        curr_.spec[i] = engine::Lerp(prev_.spec[i], next_.spec[i], progress_);
    }
}

void TrackDataIBL::Apply() const {
    static const engine::PropertyName kDiffuse[] = {"_IBL_SHAr", "_IBL_SHAg", "_IBL_SHAb", "_IBL_SHBr",
                                                    "_IBL_SHBg", "_IBL_SHBb", "_IBL_SHC"};
    static const engine::PropertyName kSpecular[] = {"_IBL_SpecAr", "_IBL_SpecAg", "_IBL_SpecAb", "_IBL_SpecBr",
                                                     "_IBL_SpecBg", "_IBL_SpecBb", "_IBL_SpecC"};
    const IBL::IBLSettings* settings = *IBL::IBLSettings::current;
    const float factor = 2 / (settings ? settings->exposure : 1);
    IBL::ShaderHarmonics diffuse, specular;
    IBL::Convolution::GetSHCoeffs(curr_.sh, diffuse);
    IBL::Convolution::GetSHCoeffs(curr_.spec, specular);
    for (engine::Renderer* renderer : renderers_)
        for (int slot = 0; renderer && slot < renderer->MaterialCount(); ++slot) {
            if (!renderer->SharedMaterials()[slot]) continue;
            engine::Material& material = *renderer->OwnMaterial(slot);
            for (size_t i = 0; i < diffuse.size(); ++i) {
                material.Set(kDiffuse[i], diffuse[i] * factor);
                material.Set(kSpecular[i], specular[i] * factor);
            }
            material.Set("_IBL_SHFactor", share_);
        }
}

}  // namespace Vosk::Tracks
