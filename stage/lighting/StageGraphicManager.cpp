#include "stage/lighting/StageGraphicManager.h"

#include <algorithm>

#include "app/packages/AssetBundleManager2.h"
#include "app/packages/DownloadsManager.h"
#include "app/startup/UIPreloader.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/lighting/Light.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "ui/UIFader.h"

using engine::RenderSettings;
using engine::World;

DESCRIBE(StageGraphicManager) {
    FIELDS(offgameSpec, playerOffgameLight);
    METHODS(IsLoaded);
}

static constexpr const char* kDefaultStage = UIPreloader::DEFAULT_SCENE;
static constexpr const char* kLastStage = "LastStage";
static constexpr float kFadeSeconds = 0.4f;

StageGraphicManager* StageGraphicManager::Instance() {
    return *engine::instanceOf<StageGraphicManager>;
}

void StageGraphicManager::OnCreate() {
    *engine::instanceOf<StageGraphicManager> = this;
}

// --- Loading

// Names come from servers and settings, and become the path of a file.
static bool IsStageName(const std::string& name) {
    return name.starts_with("Stage_") && std::all_of(name.begin(), name.end(), [](char c) {
               return c == '_' || (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
           });
}

// Whether the stage came with the game, or its package has been downloaded.
static bool IsStageOnDevice(const std::string& name) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return true;
    for (const auto& [id, tier] : configuration->tiersData)
        if (tier->stageName == name)
            return tier->package == StagePackage::Local || AssetBundles2::AssetBundleManager2::IsAssetBundleInCache(
                                                               DownloadsManager::kManifestName(), engine::Lower(name));
    return true;
}

void StageGraphicManager::LoadStage(const std::string& wanted, bool activateAfter, bool fadeAfter, bool enableDownload,
                                    CallBack callBack) {
    std::string name = wanted;
    if (!IsStageName(name)) {
        engine::Log::Error(engine::Str("'", wanted, "' is no stage; ", kDefaultStage, " takes its place"));
        name = kDefaultStage;
    }
    fadeAfter_ = fadeAfter;
    shouldBeActive_ = activateAfter;
    const bool isSame = name == stageName_;
    if (!isSame) {
        if (!enableDownload && !IsStageOnDevice(name)) return;
        callBacks_.clear();
        Want(name);
    }
    if (callBack) callBacks_.push_back(std::move(callBack));
    if (isSame) callBacks_.push_back([] { UIFader::FadeToTransparent(kFadeSeconds, 0.1f); });
    if (isLoaded_) {
        Show();
        Arrive();
    } else if (!loading_.IsRunning()) {
        loading_ = StartRoutine(Load());
    }
}

void StageGraphicManager::Want(const std::string& name) {
    stageName_ = name;
    isLoaded_ = false;
    loadPercent_ = 0;
    engine::Settings::Shared().SetText(kLastStage, name);
    engine::Settings::Shared().Save();
}

void StageGraphicManager::LoadLastStage() {
    LoadStage(engine::Settings::Shared().GetText(kLastStage, kDefaultStage), false, false, false);
}

void StageGraphicManager::PreloadStageIfNeverLoaded(const std::string& name) {
    if (!everLoadedAnything_) LoadStage(name, false, false, true);
}

void StageGraphicManager::InterruptLoading() {
    stageName_.clear();
    callBacks_.clear();
    isLoaded_ = false;
    loadPercent_ = 0;
}

// Another stage may be wanted while one loads: goes on until the one wanted last is there.
engine::Routine StageGraphicManager::Load() {
    while (*UIPreloader::preloading) co_await engine::EndOfFrame();
    while (loadedScene_ != stageName_) {
        if (!loadedScene_.empty()) World::UnloadScene(loadedScene_);
        loadedScene_ = stageName_;
        if (stageName_.empty()) co_return;  // interrupted
        auto load = World::LoadScene(loadedScene_);
        while (!load->done) {
            loadPercent_ = engine::RoundToInt(load->progress * 100);
            co_await engine::NextFrame();
        }
        stageLook_ = RenderSettings::Current();
        if (!load->failed || loadedScene_ != stageName_ || stageName_ == kDefaultStage) continue;
        engine::Log::Error(
            engine::Str("the stage ", stageName_, " can't be loaded; ", kDefaultStage, " takes its place"));
        Want(kDefaultStage);
    }

    const std::vector<engine::SceneObject*> roots = World::Roots();
    auto found = std::find_if(roots.begin(), roots.end(), [&](const auto* root) { return root->Name() == stageName_; });
    stage_ = found == roots.end() ? nullptr : *found;
    loadPercent_ = 100;
    isLoaded_ = everLoadedAnything_ = true;
    if (showsStageLook_ || fadeAfter_)
        SetupIngameAmbientLight();
    else
        SetupOffgameAmbientLight();
    Show();
    Arrive();
    if (fadeAfter_) UIFader::FadeToTransparent(kFadeSeconds);
}

void StageGraphicManager::Arrive() {
    std::vector<CallBack> callBacks;
    callBacks.swap(callBacks_);
    for (const CallBack& callBack : callBacks) callBack();
}

// --- Showing and hiding

void StageGraphicManager::SetStageActive(bool active) {
    shouldBeActive_ = active;
    Show();
    if (fadeAfter_) StartRoutine(LiftFade());
}

void StageGraphicManager::OnFrame() {
    if (isLoaded_ && stage_ && stage_->IsActiveSelf() != shouldBeActive_) stage_->SetActive(shouldBeActive_);
}

void StageGraphicManager::Show() {
    if (!isLoaded_ || !stage_) return;
    stage_->SetActive(shouldBeActive_);
    if (StadiumPersonalization* looks = shouldBeActive_ ? StadiumPersonalization::Get() : nullptr)
        looks->DressForCurrentMatch();
}

// Fades in a few frames after the stadium is loaded, so that the player doesn't see it being put together.
engine::Routine StageGraphicManager::LiftFade() {
    while (!isLoaded_) co_await engine::NextFrame();
    for (int frame = 0; frame < 3 && UIFader::IsActive(); ++frame) co_await engine::NextFrame();
    if (fadeAfter_) UIFader::FadeToTransparent(kFadeSeconds);
    fadeAfter_ = false;
}

// --- Light

void StageGraphicManager::SetPlayerLightActive(bool active) {
    if (playerOffgameLight) playerOffgameLight->Get<engine::Light>()->SetEnabled(active);
}

void StageGraphicManager::SetupOffgameAmbientLight() {
    showsStageLook_ = false;
    RenderSettings& scene = RenderSettings::Current();
    scene.ambientIntensity = 0.5f;
    scene.ambientLight = {0.38f, 0.38f, 0.38f, 1};
    scene.ambientMode = engine::AmbientMode::Flat;
    scene.reflectionIntensity = 0.9f;
    scene.skybox = nullptr;
    scene.customReflection = offgameSpec;
    scene.reflectionMode = offgameSpec ? engine::ReflectionMode::Custom : engine::ReflectionMode::Skybox;
}

void StageGraphicManager::SetupIngameAmbientLight() {
    showsStageLook_ = true;
    if (everLoadedAnything_) RenderSettings::Current() = stageLook_;
}
