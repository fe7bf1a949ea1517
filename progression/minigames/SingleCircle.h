#pragma once
// The paper disc of the lucky shot, drawn by content/shaders/PaperRings.glsl, and the glow behind it. Here rings count
// from the outside, and from 1.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

class SingleCircle : public engine::Component {
public:
    // Set by the template
    engine::Ref<engine::Renderer> meshRenderer, glowRenderer;
    std::vector<engine::Color> glowColors;  // by ring
    float baseScale = 1.25f;                // size of the glow relative to its ring
    // How the paper moves after a hit: start value, end value, seconds. The big wave also returns to its start value.
    float holeDisplAmountStart = 2, holeDisplAmountEnd = 0.8f, holeDisplAmountTime = 2;
    float bigWaveAmountStart = 0, bigWaveAmountEnd = -0.3f, bigWaveAmountTime = 3;
    float waveAmountStart = 0.5f, waveAmountEnd = 0.25f, waveAmountTime = 3;
    float waveSpeedStart = 10, waveSpeedEnd = 4, waveSpeedTime = 1.5f;

    void Initialize(const std::vector<float>& sizes);  // diameters, the smallest first
    void SetRadius(int index, float radius);
    void SetColor(int index, const engine::Color& color);
    void SetGlow(int index, bool forceZero);
    void SetHole(const engine::Vector3& worldPosition, float scale);  // 0: none
    void ResetShaderProp() { ShowWaves(0); }

private:
    engine::Material& Paper() const;
    void ShowWaves(float seconds);
    engine::Routine Tear(engine::Vector3 place, float scale);

    float maxSize_ = 1;
};
