#pragma once
// The lucky shot's target: its rings, the glow around the outermost that is left, the hole, sparks and praise.
// An `index` counts from the centre and from 0; a `shaderIndex` from the outside and from 1.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "progression/minigames/CircleData.h"

class LuckyShotNotice;
class SingleCircle;
namespace engine {
class ParticleSystem;
}

class LuckyShotTarget : public engine::Component {
public:
    using Rings = std::vector<CircleData>;

    // Set by the template
    engine::Ref<SingleCircle> simpleCircle;
    std::vector<engine::Color> colorsOrdered;                        // by ring
    std::vector<engine::Ref<engine::ParticleSystem>> holeParticles;  // by ring
    engine::Color collectedColor{1, 1, 1, 1};
    float shrinkAnimationDuration = 0.5f;  // seconds
    engine::Ref<LuckyShotNotice> notice;
    float noticeOffset = 1;  // metres above the hit

    void Initialize(const Rings& rings);
    engine::Color GetColorForIndex(int index) const;
    void SetHole(const engine::Vector3& worldPosition, float scale);  // 0: none
    void MarkAsCollected(int index, const Rings& rings);              // `rings` must have it marked already
    float TriggerEffect(const engine::Vector3& position, int index);  // returns its duration in seconds
    void ShowNotice(const std::string& text, int index, const engine::Vector3& position,
                    const engine::SceneObject& camera);
    engine::Routine ShrinkAnimation(int shaderIndex, float initialRadius);
    engine::Routine ChangeColorAnimation(int shaderIndex, engine::Color initialColor);
};
