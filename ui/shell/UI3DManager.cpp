#include "ui/shell/UI3DManager.h"

#include "stage/lighting/LightingManager.h"

static const auto type = engine::Describe<UI3DManager, UI3DManagerBase>("UI3DManager");

void UI3DManager::ShowScene(const std::string& sceneName, bool forceExit,
                            bool dontPlayEnterAnimIfNoOtherSceneIsShowing) {
    UI3DManagerBase::ShowScene(sceneName, forceExit, dontPlayEnterAnimIfNoOtherSceneIsShowing);
    if (GetActualScene() != sceneName && GetPendingScene() != sceneName) return;  // there is no such scene
    if (LightingManager* lighting = LightingManager::Instance()) lighting->SetState(LightStates::Scene3D);
}
