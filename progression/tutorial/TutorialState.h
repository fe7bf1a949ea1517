#pragma once
// One part of the tutorial, with numbered steps. Its object lies below the manager's, and is active while it runs.
#include <vector>

#include "engine/scene/Component.h"

class TutorialManager;

class TutorialState : public engine::Component {
public:
    struct LockedAffectedItems {
        int itemId = 0;                  // of a group
        bool dontShowLockedGfx = false;  // unusable, but it looks as always
    };

    int id = 0;
    bool saveStateOnServer = false;
    int steps = 0;  // the step after the last one ends it
    bool autoStepWhenEntered = false;
    bool autoNextStateWhenExited = false;  // the one with the next id
    bool done = false;
    std::vector<LockedAffectedItems> lockedAffectedItemsGroups;

    virtual void OnEnter() = 0;
    virtual void OnStep(int step) = 0;
    virtual void OnExit() = 0;       // it is done
    virtual void OnInterrupt() = 0;  // it is left before that

    const LockedAffectedItems* LockOf(int groupId) const;  // or none

protected:
    static TutorialManager& Tutorial();
    static void ReportDone();  // to the analytics
};
