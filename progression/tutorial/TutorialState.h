#pragma once
// One part of the tutorial, with numbered steps. Its object lies below the manager's, and is active while it runs.
#include <vector>

#include "engine/scene/Component.h"

class TutorialManager;

class TutorialState : public engine::Component {
public:
    struct LockedAffectedItems {
        int itemId = 0;                  // the items' groupId
        bool dontShowLockedGfx = false;  // they are locked, but don't look so
    };

    int id = 0;
    bool saveStateOnServer = false;
    int steps = 0;  // Step() after the last one ends the state
    bool autoStepWhenEntered = false;
    bool autoNextStateWhenExited = false;  // enters the state with the next id
    bool done = false;
    std::vector<LockedAffectedItems> lockedAffectedItemsGroups;

    virtual void OnEnter() = 0;
    virtual void OnStep(int step) = 0;
    virtual void OnExit() = 0;       // it is done
    virtual void OnInterrupt() = 0;  // it is left before that

    const LockedAffectedItems* LockOf(int groupId) const;  // or nullptr

protected:
    static TutorialManager& Tutorial();
    static void ReportDone();  // to the analytics
};
