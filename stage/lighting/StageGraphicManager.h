#pragma once
// Loads the stadium, a scene of its own ("Stage_02"), and shows it for matches. Also switches between the light of the
// menus and that of the stadium.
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

    std::shared_ptr<engine::CubeMap> offgameSpec;         // what shiny things mirror in the menus; none: the sky
    engine::Ref<engine::SceneObject> playerOffgameLight;  // a light of the menus, or none

    static StageGraphicManager* Instance();
    // Takes the place of the stage before. A name that isn't one of a stage, or can't be loaded, gives "Stage_02". Once
    // it is there, the call back follows, and the screen comes out of the dark if asked for.
    void LoadStage(const std::string& name, bool activateAfter, bool fadeAfter, bool enableDownload,
                   CallBack callBack = {});
    void LoadLastStage();
    void PreloadStageIfNeverLoaded(const std::string& name);
    void InterruptLoading();
    void SetStageActive(bool active);  // also of a stage that is still on its way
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

    std::string stageName_;    // that is loaded, or on its way; none after an interruption
    std::string loadedScene_;  // that is in the world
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
