#pragma once
// A target that follows a clip of content/animations/Targets.xml, and takes several hits.
#include "engine/animation/ClipPlayer.h"
#include "physics/targets/TargetBase.h"

namespace engine {
class LineRenderer;
}

class AnimatedBullseye : public TargetBase {
public:
    // Set by the scene.
    engine::Ref<engine::ClipPlayer> anim, shakeAnim;  // its path; its trembling when it is hit, or nullptr
    engine::Ref<engine::LineRenderer> railLine;       // the template of the line along its path
    int railResolution = 20;                          // that line's points

    void Setup(const TargetSetup& setup) override;
    bool OnHit() override;
    void Play();  // from its start offset
    void Pause();
    void Resume();
    void CreateInspectorTrail(const std::string& animName);  // shows the path of a clip while it is edited

    bool IsMoving() const override { return true; }
    float Speed() const override { return speed_; }
    engine::Vector3 GetFutureWorldPosition(double matchTime) const override;

protected:
    void ShowRail(bool shown) override;

private:
    void SetupRail();
    void Sample(float normalizedTime) const;
    engine::Routine PauseForAMoment();

    engine::Ref<engine::ClipState> animState_;
    engine::Ref<engine::LineRenderer> rail_;
    float speed_ = 1;
    int lifes_ = 0;
    engine::RoutineHandle pause_;
};
