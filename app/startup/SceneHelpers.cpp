#include "app/startup/SceneHelpers.h"

#include "app/GameManager.h"
#include "engine/device/DeviceProfile.h"

using PlatformActions = PlatformSpecificHandler::PlatformActions;

DESCRIBE(DontDestroyOnLoad) {}
DESCRIBE(Boot) {}
DESCRIBE(LoadScene) {}
DESCRIBE(ManagersAdder) {}
DESCRIBE(GameManagersAnchor) {}
DESCRIBE(AppPropertiesManager) {}
DESCRIBE(PlatformSpecificHandler) {
    FIELDS(EditorActions, AndroidActions, IOSActions);
}
DESCRIBE_RECORD(PlatformActions) {
    FIELDS(TurnOn, TurnOff);
}

void ManagersAdder::OnFrame() {
    if (!sendLevelStartedMsg) return;
    if (std::exchange(secondFrame_, std::exchange(firstFrame_, false))) GameManager::Instance()->Initialize();
}

void PlatformSpecificHandler::OnCreate() {
    using engine::Platform;
    const Platform platform = engine::DeviceProfile::Current().platform;
    const PlatformActions& actions = platform == Platform::Android ? AndroidActions
                                     : platform == Platform::Ios   ? IOSActions
                                                                   : EditorActions;
    for (const auto& object : actions.TurnOff) object->SetActive(false);
    for (const auto& object : actions.TurnOn) object->SetActive(true);
}
