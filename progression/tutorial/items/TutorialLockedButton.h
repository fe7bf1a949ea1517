#pragma once
// A button that shows a padlock and is disabled while the tutorial locks it.
#include "progression/tutorial/items/TutorialGroupMember.h"

namespace engine {
class UIImage;
}

class TutorialLockedButton : public TutorialGroupMember {
public:
    engine::Ref<engine::UIImage> padlockBody, padlockHook;

    void OnTutorialStateChanged(bool gfxLocked, bool usable, int tutorialState, int tutorialStep) override;
    void OnTutorialsEnded() override { SetUsable(true); }

    void OnStart() override;
    void OnFrame() override;

private:
    void SetUsable(bool usable);

    bool usable_ = true;
};
