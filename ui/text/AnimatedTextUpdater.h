#pragma once
// A number that counts towards another one by one, with a pop at each step.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class RtlTextEx;
namespace engine {
class ParticleSystem;
}

class AnimatedTextUpdater : public engine::Component {
public:
    engine::Ref<RtlTextEx> TextBox;
    float AnimationDuration = 1;  // seconds to grow, and again to shrink back
    float XScaleFactor = 1.3f, YScaleFactor = 1.3f;
    std::string IncrementParticlePrefab;  // a template that bursts when the number grows; may be empty
    engine::Ref<engine::SceneObject> ParticleSystemParent;
    std::string IncrementSoundName;  // played with the burst

    void Initialize();
    void SetText(const std::string& value);
    void SetIntegerCounter(int value);                       // at once
    void AnimateIntegerCounter(int value, float delay = 0);  // seconds

    void OnCreate() override { Initialize(); }
    void OnFrame() override;
    void OnDisable() override;

private:
    void Rest();
    void Step();

    int currentCounter_ = 0, requestedValue_ = 0;
    double animationTime_ = 0;  // game time at which counting begins
    engine::Vector3 baseScale_ = engine::Vector3::One(), bigScale_;
    bool isAnimatingDown_ = false;
    engine::Ref<engine::ParticleSystem> burst_;
};
