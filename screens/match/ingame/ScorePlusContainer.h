#pragma once
// Shows the points of a hit where the ball has hit, in the world, turned to the match camera.
#include "engine/scene/Component.h"
#include "physics/types.h"

class ScorePlusItem;

class ScorePlusContainer : public engine::Component {
public:
    // Its looks, set by the scene: a target's middle is orange, its rim blue; white is a hit without a target.
    engine::Ref<ScorePlusItem> SuperchargedOrange, SuperchargedBlue, NormalOrange, NormalBlue, NormalWhite;

    void ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit);
    void HidePlayerPointsNotice();

    void OnFrame() override;

private:
    ScorePlusItem* ChooseLook(int points, const TargetHit& hit, bool thunder) const;
    void FaceCamera();
};
