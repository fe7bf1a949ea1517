#include "app/sound/SceneAudioClips.h"

#include "app/sound/GameAudioManager.h"

DESCRIBE(SceneAudioClips) {
    FIELDS(SceneClips);
}

void SceneAudioClips::OnCreate() {
    GameAudioManager* audio = GameAudioManager::Instance();
    if (!audio || SceneClips.empty()) return;
    audio->ReplaceSceneClips(SceneClips);
    DestroyNow();
}
