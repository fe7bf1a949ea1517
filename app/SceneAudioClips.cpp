#include "app/SceneAudioClips.h"

#include "app/GameAudioManager.h"

static const auto type =
    engine::Describe<SceneAudioClips>("SceneAudioClips").Field("SceneClips", &SceneAudioClips::SceneClips);

void SceneAudioClips::OnCreate() {
    GameAudioManager* audio = GameAudioManager::Instance();
    if (audio && !SceneClips.empty()) audio->ReplaceSceneClips(SceneClips);
}
