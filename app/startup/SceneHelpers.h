#pragma once
// Small components with which scenes start each other and fit themselves to the platform.
#include <vector>

#include "core/Manager.h"

// Its object, a root, outlives its scene.
class DontDestroyOnLoad : public engine::Component {
public:
    void OnCreate() override { engine::World::Keep(Owner()); }
};

// Starts the game from its beginning, in place of all that is loaded.
class Boot : public engine::Component {
public:
    void OnStart() override { engine::World::LoadScene("preloader", false); }
};

// Adds the menu scene to what is loaded.
class LoadScene : public engine::Component {
public:
    void OnStart() override { engine::World::LoadScene("main"); }
};

// Once it is asked to, lets a frame pass and has the level told that it has started.
class ManagersAdder : public engine::Component {
public:
    bool sendLevelStartedMsg = false;

    void OnCreate() override { sendLevelStartedMsg = false; }
    void OnFrame() override;

private:
    bool firstFrame_ = true, secondFrame_ = false;
};

// Marks the object of the game's managers.
class GameManagersAnchor : public engine::Component {};

// Holds what belongs to the application as a whole.
class AppPropertiesManager : public Manager<AppPropertiesManager> {};

// Switches objects for the platform that the game runs on.
class PlatformSpecificHandler : public engine::Component {
public:
    struct PlatformActions {
        std::vector<engine::Ref<engine::SceneObject>> TurnOn, TurnOff;  // one that is in both ends up on
    };
    PlatformActions EditorActions, AndroidActions, IOSActions;  // the first are those of the desktop

    void OnCreate() override;
};
