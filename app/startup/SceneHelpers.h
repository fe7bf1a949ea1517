#pragma once
// Small components with which scenes start each other and fit themselves to the platform.
#include <vector>

#include "core/Manager.h"

// Keeps its object, a root, when the scene is unloaded.
class DontDestroyOnLoad : public engine::Component {
public:
    void OnCreate() override { engine::World::Keep(Owner()); }
};

// Restarts the game: the first scene replaces all loaded ones.
class Boot : public engine::Component {
public:
    void OnStart() override { engine::World::LoadScene("preloader", false); }
};

// Adds the menu scene to what is loaded.
class LoadScene : public engine::Component {
public:
    void OnStart() override { engine::World::LoadScene("main"); }
};

// Once `sendLevelStartedMsg` is set, waits a frame, and then broadcasts "OnLevelStarted" to the level.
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
        std::vector<engine::Ref<engine::SceneObject>> TurnOn, TurnOff;  // an object in both lists is turned on
    };
    PlatformActions EditorActions, AndroidActions, IOSActions;  // EditorActions are for the desktop

    void OnCreate() override;
};
