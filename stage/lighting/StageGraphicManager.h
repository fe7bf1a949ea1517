#pragma once
// Loads the stadium, a scene of its own ("Stage_02"), and shows it for matches. Also switches between the light of the
// menus and that of the stadium.
#include <functional>
#include <string>

#include "engine/scene/Component.h"

class StageGraphicManager : public engine::Component {
public:
    using CallBack = std::function<void()>;

    static StageGraphicManager* Instance();
    void LoadStage(const std::string& name, bool activateAfter, bool fadeAfter, bool enableDownload,
                   CallBack callBack = {});
    void LoadLastStage();
    void PreloadStageIfNeverLoaded(const std::string& name);
    void InterruptLoading();
    void SetStageActive(bool active);
    void SetPlayerLightActive(bool active);
    void SetupOffgameAmbientLight();
    void SetupIngameAmbientLight();

    int LoadPercent() const;
    bool IsLoaded() const;
    engine::SceneObject* LoadedStage() const;
};
