#pragma once
// Something of the menus that the tutorial locks or hides until the player has got far enough. States lock groups of
// them; an item subscribes at the manager, and unsubscribes before it ends.

class ITutorialAffectedItem {
public:
    virtual int GetGroupId() const = 0;
    virtual void OnTutorialSessionStart() = 0;
    virtual bool IsAlive() const = 0;
    // State and step are -1 when no state is current.
    virtual void OnTutorialStateChanged(bool gfxLocked, bool usable, int tutorialState, int tutorialStep) = 0;
    virtual void OnTutorialsEnded() = 0;

protected:
    ~ITutorialAffectedItem() = default;
};
