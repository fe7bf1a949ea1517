#pragma once
// A widget of the menus that stays unseen while the tutorial locks it, and fades in at a certain step.
#include "progression/tutorial/items/TutorialGroupMember.h"

class TutorialInvisibleItem : public TutorialGroupMember {
public:
    int animateEntranceInState = -1, animateEntranceInStep = 0;
    float appearDelay = 0, appearDuration = 0.3f;  // seconds

    void OnTutorialStateChanged(bool gfxLocked, bool usable, int tutorialState, int tutorialStep) override;
    void OnTutorialsEnded() override { SetUsable(true, false); }

    void OnStart() override;
    void OnFrame() override;

private:
    void SetUsable(bool usable, bool animateEntrance);

    bool usable_ = false;
    bool animationDone_ = false;              // from then on it stays visible
    float delayTimer_ = 0, appearTimer_ = 0;  // seconds left
};
