#include "app/startup/UIPreloader.h"

#include "analytics/GameAnalyticsTracker.h"
#include "app/GameManager.h"
#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/DownloadsManager.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "config/BuildConfigurationHandling.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/pictures/WarmUp.h"
#include "engine/scene/ForgetContentFiles.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "services/platform/VazizoSocialPlatformManager.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/UIRoot.h"

using namespace engine;
using AssetBundles2::AssetBundleManager2;

static constexpr int kWarmMegabytes = 256;  // what the main page needs
static const std::vector<std::string> kWarmPictures = {"ui", "career", "stands", "stage", "sky", "targets", "weather"};

DESCRIBE(UIPreloader) {
    FIELDS(loadingIcon, loader);
}

void UIPreloader::OnStart() {
    TimeManager::Instance()->avoidApplicationPause = true;
    if (SceneObject* leftOver = World::Find("DontDestroyOnLoad")) {  // from an earlier start of the preloader
        if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingPanel();
        leftOver->DestroyNow();
    }
    Component* host = ServerConnection::Instance();
    (host ? host : this)->StartRoutine(LoadLevel(this));
}

void UIPreloader::OnFrame() {
    UIWaitingPanel::TurnLoadingIcon(loadingIcon);
}

void UIPreloader::ShowProgress(float fraction) {
    if (loader) loader->Sample(loader->DefaultClip(), fraction);
}

std::string UIPreloader::AssetBundleManager2_overrideDownloadingURL(const std::string& manifest,
                                                                    const std::string& bundleName) {
    const std::string platform = AssetBundles2::Utility::GetPlatformName();
    if (bundleName.empty() || !manifest.starts_with(platform)) return {};
    const std::string& base = *AssetBundleManager2::BaseDownloadingURL;
    return Str(base.substr(0, base.rfind(platform)), manifest, "/", bundleName);
}

static void SetUpPackageSource() {
    std::string path = (*BuildConfigurationHandling::AssetBundlePathData)->GetCurrentValue();
    std::string postfix = (*BuildConfigurationHandling::AssetBundlePostfixData)->GetCurrentValue();
    path.erase(path.find_last_not_of('/') + 1);
    postfix.erase(postfix.find_last_not_of('/') + 1).erase(0, postfix.find_first_not_of('/'));
    AssetBundleManager2::overrideDownloadingURL->push_back(UIPreloader::AssetBundleManager2_overrideDownloadingURL);
    AssetBundleManager2::SetSourceAssetBundleURL(Str(path, "/", postfix, "/"));
}

static bool IsConfigured() {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration && configuration->dataReady;
}

static void StartServices() {
    if (DownloadsManager* stages = DownloadsManager::Get()) stages->StartDownloads();
    if (auto* games = VazizoSocialPlatformManager::Instance(); games && !games->IsLoggedIn()) {
        games->Initialize();
        games->PreloaderLogin();
    }
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->Initialize();
}

Routine UIPreloader::LoadLevel(Ref<UIPreloader> preloader) {
    *preloading = true;
    preloader->ShowProgress(0);
    WarmUp warmUp(kWarmMegabytes, kWarmPictures);
    if (!*AssetBundleDownloadSettings::SkipAllDownloads) SetUpPackageSource();
    co_await EndOfFrame();

    if (!std::exchange(*gameAnalyticsInitialized, true)) {
        GameAnalyticsTracker::EnsureInitialized();
        GameAnalyticsTracker::SetSubmissionEnabled(true);
    }
    while (!IsConfigured()) co_await EndOfFrame();
    StartServices();
    co_await EndOfFrame();

    if (!World::IsSceneLoaded("main")) {
        for (const auto load = World::LoadScene("main"); !load->done; co_await EndOfFrame())
            preloader->ShowProgress(load->progress);
        ForgetContentFiles();
    }
    warmUp.Finish();
    preloader->ShowProgress(1);
    co_await EndOfFrame();

    GameManager::Instance()->InitSession();
    LoginManager::Instance()->PreloaderLogin("Preloader", true);
    *preloading = false;
    ResourcesUnloaderManager::Get()->RequestUnloadUnusedAssetsNow();
    preloader->Owner().Destroy();
}
