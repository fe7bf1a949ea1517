#pragma once
// Covers the menus during a login and shows its progress. Once the player's data and everything for the first page are
// there, it closes and opens that page. Open it with UIRoot::ShowWaitConnectionPanel.
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/HiddenPicture.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "net/types.h"
#include "protocol/disconnect.h"

class AssetBundleDownloadsManager;
class UIBar;
namespace engine {
class Text;
}

class UIWaitConnectionPanel : public engine::Component {
public:
    using Situation = ConnectionSituation;
    static inline engine::PerRun<Situation> connectionSituation{Situation::None};  // why the login runs

    engine::Ref<engine::Text> tfWaitConnectionTitle;
    engine::Ref<engine::SceneObject> loadingIcon;
    engine::Ref<UIBar> progressBar;
    bool comingFromLogin = false;  // a failed social login leads back to the login page

    void OnShow();
    void OnHide();

    void OnConnectionToServerDone();
    void OnPlayerDataReceived();
    void OnClientDisconnectReceived(vazizo::disconnect::reason_enum reason);
    void OnFacebookLoginError();
    void OnConnectionFailed();
    void OnBeginPacksDownload();
    void OnEndPacksDownload();
    void SetExtraWaitTime(float seconds) { extraWaitTime_ = seconds; }  // before it closes next

    // False while any of them has mandatory downloads; their progress is shown then.
    bool CheckAssetBundleMandatoryState(const std::vector<const AssetBundleDownloadsManager*>& managers);

    void OnFrame() override;

private:
    engine::Routine TryToGoToMainPage();
    engine::Routine AwaitContent();
    engine::Routine LoadTutorial();
    engine::Routine CloseDelayed(float delay, std::string page);
    void EnterInteractiveMetagame();
    void ShowProgress(std::optional<float> fraction);

    engine::RoutineHandle closing_;
    engine::HiddenPicture behind_;
    std::optional<std::string> prevWaitTxt_;
    float extraWaitTime_ = 0;
    bool pageInitialized_ = false, preloadObjectsDone_ = false;
};
