#pragma once
// Shows the points of a hit where the ball has hit, in the world, turned to the match camera.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class ScorePlusItem;

class ScorePlusContainer : public engine::Component {
public:
    using Item = engine::Ref<ScorePlusItem>;

    // Its looks, set by the scene: a target's middle is orange, its rim blue; white is a hit without a target.
    Item SuperchargedOrange, SuperchargedBlue, NormalOrange, NormalBlue, NormalWhite;
    Item NormalMinigame, NormalMinigameRed;  // for boxes: copied when several show at a time

    void ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit);
    // Shows one more, beside those already shown, for `life` seconds. Points may be below 0.
    void ShowMultiplePlayerPointsNotice(int points, int extraScore, const TargetHit& hit, float life);
    void HidePlayerPointsNotice();
    bool IsOverTarget() const;  // whether the points of a target are shown
    void ClearInstantiated();

    void OnFrame() override { FaceCamera(); }
    void OnLateFrame() override;

private:
    ScorePlusItem* ChooseLook(int points, const TargetHit& hit, bool thunder) const;
    void ShowOnly(ScorePlusItem* look);
    ScorePlusItem& TakeFlyer(ScorePlusItem& original, std::vector<Item>& copies);
    std::vector<Item> BoxFlyers() const;
    void MoveAside(ScorePlusItem& flyer) const;
    engine::Routine HideAfter(Item flyer, float seconds);
    void FaceCamera();

    Item look_;              // the one that is shown over a target
    engine::Vector3 place_;  // its position, before it is moved to be fully on the screen

    std::vector<Item> duplicatedScoreItems_, duplicatedRedScoreItems_;
};
