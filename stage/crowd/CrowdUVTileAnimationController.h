#pragma once
// One group of the crowd: it sits, stands up and cheers, which are animations 0, 1 and 2 of the sequencer on its
// object, and is lifted a little while it stands.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class TransformShaker;
class UVTileSequencerControllable;

class CrowdUVTileAnimationController : public engine::Component {
public:
    int crowdGroupId = 0;
    float exultYOffset = 0.25f;         // metres that it rises
    float exultStandUpDuration = 0.3f;  // seconds

    void Exult(bool autoSitDown);  // `autoSitDown` only plays the pictures; IsExulting() stays as it is
    void SitDown();
    bool IsExulting() const { return isExulting_; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Lift();
    void SetHeight(float y);
    void SetShaking(bool shaking);

    engine::Ref<UVTileSequencerControllable> tileSequencer_;
    engine::Ref<TransformShaker> transformShaker_;  // either may be missing
    bool isExulting_ = false;
    float exultStandUpSpeed_ = 0;            // share of the way in a second
    float baseYValue_ = 0, highYValue_ = 0;  // in the world
    engine::RoutineHandle lifting_;
};
