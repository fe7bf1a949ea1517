#pragma once
// Loads the stadium, a scene of its own ("Stage_02"), and shows it for matches. Also switches between the menus' light
// and the stadium's.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/lighting/RenderSettings.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class StageGraphicManager : public engine::Component {
public:
    using CallBack = std::function<void()>;

    std::shared_ptr<engine::CubeMap> offgameSpec;         // what shiny things mirror in the menus; nullptr: the sky
    engine::Ref<engine::SceneObject> playerOffgameLight;  // a light of the menus, or nullptr

    static StageGraphicManager* Instance();
    // Replaces the current stage. If no stage has that name, or it can't be loaded, "Stage_02" is loaded. Then
    // `callBack` is called, and with `fadeAfter` the screen fades in.
    void LoadStage(const std::string& name, bool activateAfter, bool fadeAfter, bool enableDownload,
                   CallBack callBack = {});
    void LoadLastStage();
    void PreloadStageIfNeverLoaded(const std::string& name);
    void InterruptLoading();
    void SetStageActive(bool active);  // also for a stage that is still loading
    void SetPlayerLightActive(bool active);
    void SetupOffgameAmbientLight();
    void SetupIngameAmbientLight();

    int LoadPercent() const { return loadPercent_; }
    const std::string& LoadingSceneName() const { return stageName_; }
    bool IsLoaded() const { return isLoaded_; }
    bool IsLoading() const { return loading_.IsRunning(); }
    engine::SceneObject* LoadedStage() const { return stage_; }

    void OnCreate() override;
    void OnFrame() override;

private:
    void Want(const std::string& name);
    engine::Routine Load();
    void Arrive();
    void Show();
    engine::Routine LiftFade();

    std::string stageName_;    // loaded or still loading; empty after InterruptLoading()
    std::string loadedScene_;  // in the world, or being loaded into it
    engine::RoutineHandle loading_;
    int loadPercent_ = 0;
    bool isLoaded_ = false;
    bool everLoadedAnything_ = false;
    engine::Ref<engine::SceneObject> stage_;  // its root
    std::vector<CallBack> callBacks_;
    bool shouldBeActive_ = false;
    bool fadeAfter_ = false;

    engine::RenderSettings stageLook_;
    bool showsStageLook_ = false;
};
