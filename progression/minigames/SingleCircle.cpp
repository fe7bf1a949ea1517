#include "progression/minigames/SingleCircle.h"

#include <algorithm>

#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

DESCRIBE(SingleCircle) {
    FIELDS(meshRenderer, glowRenderer, glowColors, baseScale);
    FIELDS(holeDisplAmountStart, holeDisplAmountEnd, holeDisplAmountTime, bigWaveAmountStart, bigWaveAmountEnd,
           bigWaveAmountTime, waveAmountStart, waveAmountEnd, waveAmountTime, waveSpeedStart, waveSpeedEnd,
           waveSpeedTime);
}

engine::Material& SingleCircle::Paper() const {
    return *meshRenderer->OwnMaterial();
}

void SingleCircle::Initialize(const std::vector<float>& sizes) {
    maxSize_ = sizes.back();
    meshRenderer->Owner().SetLocalScale({maxSize_, maxSize_, 1});
    const int count = static_cast<int>(sizes.size());
    for (int i = 0; i < count; ++i) SetRadius(count - i, sizes[i]);
    SetGlow(1, false);
    SetHole({}, 0);
}

void SingleCircle::SetRadius(int index, float radius) {
    Paper().Set(engine::Str("_Diameter", index), radius / maxSize_);
}

void SingleCircle::SetColor(int index, const engine::Color& color) {
    Paper().Set(engine::Str("_Color", index), color);
}

void SingleCircle::SetGlow(int index, bool forceZero) {
    const float size = forceZero ? 0 : Paper().GetFloat(engine::Str("_Diameter", index)) * baseScale;
    glowRenderer->Owner().SetLocalScale({size, size, 1});
    if (index >= 1 && index <= std::ssize(glowColors))
        glowRenderer->OwnMaterial()->Set("_TintColor", glowColors[index - 1]);
}

// --- The hole

void SingleCircle::SetHole(const engine::Vector3& worldPosition, float scale) {
    if (scale > 0) {
        StartRoutine(Tear(meshRenderer->Owner().ToLocal(worldPosition), scale));
    } else {
        Paper().Set("_HoleOffset", engine::Vector4{10, 10, 0, 0});
        ResetShaderProp();
    }
}

engine::Routine SingleCircle::Tear(engine::Vector3 place, float scale) {
    Paper().Set("_HoleOffset", engine::Vector4{place.x, place.y, 0, 0});
    Paper().Set("_HoleScale", scale);
    Paper().Set("_HoleRotation", engine::Random::Shared().Range(0.0f, 6.0f));
    const float duration = std::max({holeDisplAmountTime, bigWaveAmountTime, waveAmountTime, waveSpeedTime});
    for (float t = 0; t <= duration; t += TimeManager::deltaTime()) {
        ShowWaves(t);
        co_await engine::NextFrame();
    }
}

// Shows the waves as they are `seconds` after a hit.
void SingleCircle::ShowWaves(float seconds) {
    const auto ease = [](float t, float from, float to, float duration) {
        return Vosk::Math::VoskEasing::EaseOutQuad(std::min(t, duration), from, to - from, duration);
    };
    const float turn = bigWaveAmountTime / 3;
    Paper().Set("_HoleDisplAmount", ease(seconds, holeDisplAmountStart, holeDisplAmountEnd, holeDisplAmountTime));
    Paper().Set("_BigWaveAmount", seconds <= turn
                                      ? ease(seconds, bigWaveAmountStart, bigWaveAmountEnd, turn)
                                      : ease(seconds - turn, bigWaveAmountEnd, bigWaveAmountStart, 2 * turn));
    Paper().Set("_WaveAmount", ease(seconds, waveAmountStart, waveAmountEnd, waveAmountTime));
    Paper().Set("_WaveSpeed", ease(seconds, waveSpeedStart, waveSpeedEnd, waveSpeedTime));
}
