#include "ui/shell/UI3DManager.h"

#include "stage/lighting/LightingManager.h"

DESCRIBE(UI3DManager, UI3DManagerBase) {}

void UI3DManager::ShowScene(const std::string& sceneName, bool forceExit,
                            bool dontPlayEnterAnimIfNoOtherSceneIsShowing) {
    UI3DManagerBase::ShowScene(sceneName, forceExit, dontPlayEnterAnimIfNoOtherSceneIsShowing);
    if (GetActualScene() != sceneName && GetPendingScene() != sceneName) return;  // there is no such scene
    if (LightingManager* lighting = LightingManager::Instance()) lighting->SetState(LightStates::Scene3D);
}
