#pragma once
// Waits in the menus until the player chooses free kicks.
#include "progression/tutorial/TutorialState.h"

class FreeKicksTutorialMain : public TutorialState {
public:
    static constexpr int kBeforeBagId = 2, kAfterBagId = 8;  // ids of its two objects in the scene

    void OnEnter() override;
    void OnStep(int /*step*/) override {}
    void OnExit() override {}
    void OnInterrupt() override {}
};
