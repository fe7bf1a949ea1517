#include "match/ShakeDispatcher.h"

#include "match/GameplayManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"

DESCRIBE(ShakeDispatcher) {
    FIELDS(isEnabled);
    METHODS(ShakeCamera);
}

void ShakeDispatcher::ShakeCamera() {
    GameplayManager* manager = isEnabled ? GameplayManager::Get() : nullptr;
    if (!manager || !manager->GetStateData().cameraManager) return;
    if (CameraShake* shake = manager->GetStateData().cameraManager->shake()) shake->RandomShake(0.004f, 5, 0.4f);
}
