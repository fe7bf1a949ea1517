#include "screens/menu/debug/DebugRuntimeGate.h"

#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "screens/menu/debug/CheatEngineOverlay.h"
#include "screens/menu/debug/UIDebugPage.h"
#include "screens/menu/options/UIOptionsPopup.h"

using PublisherConsoleGate = Nool::DebugTools::IngameDebugConsoleGate;

DESCRIBE(DebugRuntimeGate) {}
DESCRIBE(IngameDebugConsoleGate) {}
DESCRIBE(UIDebugDefinesShower) {}
DESCRIBE(UIDebugMinimumInfo) {}
DESCRIBE(PublisherConsoleGate) {}

bool DebugRuntimeGate::IsEnabled() {
    return PluginsUtils::IsDebugBuild();
}

void DebugRuntimeGate::ConfigureDebugFlags() {
    *UIDebugPage::ENABLE_DEBUG = *UIDebugPage::SHOW_CHEATS_BTNS = *UIDebugPage::SHOW_DEBUG = IsEnabled();
    *UIOptionsPopup::ShowDebugOptions = IsEnabled();
}

void DebugRuntimeGate::DisableReleaseDebugObjects() {
    if (IsEnabled()) return;
    for (CheatEngineOverlay* overlay : engine::World::FindAll<CheatEngineOverlay>(true)) overlay->Owner().Destroy();
}

void IngameDebugConsoleGate::OnCreate() {
    if (!DebugRuntimeGate::IsEnabled()) Owner().Destroy();
}
