#pragma once
// The one switch of the developers' tools: whether this is a development build. No setting and no server changes it.

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

class DebugRuntimeGate : public engine::Component {
public:
    static bool IsEnabled();
    static void ConfigureDebugFlags();
    static void DisableReleaseDebugObjects();

    void OnCreate() override { ConfigureDebugFlags(); }
    void OnStart() override { DisableReleaseDebugObjects(); }
};

// Marks an object that only development builds have.
class IngameDebugConsoleGate : public engine::Component {
public:
    void OnCreate() override;
};

// These mark objects that no build keeps.
class UIDebugDefinesShower : public engine::Component {
public:
    void OnCreate() override { Owner().Destroy(); }
};

class UIDebugMinimumInfo : public engine::Component {
public:
    void OnStart() override { Owner().Destroy(); }
};

namespace Nool::DebugTools {

class IngameDebugConsoleGate : public engine::Component {
public:
    static constexpr const char* ScriptingDefine = "NOOL_INGAME_DEBUG_CONSOLE";

    void OnCreate() override { Owner().Destroy(); }
};

}  // namespace Nool::DebugTools
