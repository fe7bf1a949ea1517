#pragma once
// A ball's two bonuses: thunder, earned by hits that fill a bar, and gold, which comes by luck. The in-match page draws
// the bar from the values here.
#include "engine/scene/Component.h"

class BallBonus : public engine::Component {
public:
    engine::Ref<engine::SceneObject> thunderEffect, goldEffect;  // on the ball; set by the scene

    bool disabled = false;
    bool thunderBonus = false, goldBonus = false;                  // for this shot
    bool willHaveThunderBonus = false, willHaveGoldBonus = false;  // for the next shot
    float thunderProgress = 0;                                     // as shown
    float thunderNextProgress = 0;                                 // earned, 0 to 100

    void Enable() { disabled = false; }
    void Disable();
    void SetGoldBonus(bool active);
    void ActivateFutureGoldBonus();
    void SetThunderBonus(bool active, bool reset);
    void ResetBonusParticles();
    void SetThunderProgress(int progress);
    void AddThunderProgress(int progress);
    float GetThunderProgress() const { return thunderNextProgress; }
    void UpdateParams();  // for the next shot
    void ResetParams();
    void UpdateBonusProgress(float decreaseMultiplier);  // once a frame of a match

    void CheckAndPreloadObject();  // preloads the effects of the player's ball, once in a run of the game

    void OnCreate() override;
    void OnStart() override { CheckAndPreloadObject(); }

private:
    void UpdateSound();

    bool isPlayer_ = false;
    bool announced_ = false;  // the thunder sound is on
    double lastThunderChangeTime_ = 0;
};
