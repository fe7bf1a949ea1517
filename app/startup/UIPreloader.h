#pragma once
// The first thing that runs: waits for the configuration, loads the game's scene, starts the login, and ends.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"

namespace engine {
class ClipPlayer;
}

class UIPreloader : public engine::Component {
public:
    static constexpr const char* DEFAULT_SCENE = "Stage_02";
    static constexpr const char* DEFAULT_PAGE = "MainPage";
    static inline engine::PerRun<bool> isHighQuality;
    static inline engine::PerRun<bool> preloading;  // no stage is loaded while it is true

    engine::Ref<engine::SceneObject> loadingIcon;
    engine::Ref<engine::ClipPlayer> loader;  // its default clip fills the bar

    // The URL of a package whose manifest is named after the platform, such as "Android_stadiums": the manifest's
    // folder lies beside the platform's. Empty for other manifests.
    static std::string AssetBundleManager2_overrideDownloadingURL(const std::string& manifest,
                                                                  const std::string& bundleName);

    void OnCreate() override { *isHighQuality = true; }
    void OnStart() override;
    void OnFrame() override;
    void OnEnd() override { *preloading = false; }

private:
    static engine::Routine LoadLevel(engine::Ref<UIPreloader> preloader);
    void ShowProgress(float fraction);

    static inline engine::PerRun<bool> gameAnalyticsInitialized;
};
