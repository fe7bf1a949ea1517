#pragma once
// Shows scenes of 3D characters and items behind the pages, or over them, with a camera of its own. A page asks for a
// scene by name; the previous scene's characters leave first. Animations move the characters between markers, and are
// played by their ids.
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "ui/shell/UI3DSceneDescriptor.h"

namespace engine {
class Camera;
}

class UI3DManagerBase : public engine::Component {
public:
    struct OnAnimationEndedEventArgs {
        std::string animationName;  // its id
    };
    engine::Event<UI3DManagerBase*, const OnAnimationEndedEventArgs&> OnAnimationEnded;

    // Set by the scene, and never changed
    engine::Ref<engine::SceneObject> ui3dCameraGO;
    std::vector<UI3DSceneDescriptor> allScenes;  // of two with the same name the first one counts

    // Waits until the previous scene's characters have left, unless `forceExit`. An unknown name changes nothing.
    virtual void ShowScene(const std::string& sceneName, bool forceExit = false,
                           bool dontPlayEnterAnimIfNoOtherSceneIsShowing = false);
    bool HideScene(bool forceExit = false);  // true when none is shown any more

    // Plays all animations of that id. False when there are none, or the scene is leaving. While it enters, they wait.
    bool PlayAnimation(const std::string& animationName, bool stopCurrent = false);
    bool SkipAnimation(const std::string& animationName);  // jumps to its end

    void PauseRendering();  // for pages that cover the whole screen
    void ResumeRendering();

    std::string GetActualScene() const { return actualScene_ ? actualScene_->SceneName : std::string(); }
    const std::string& GetPendingScene() const { return pendingShowScene_; }
    // The marker's position plus a share of the offset: none on screens of 9:16 or narrower, all of it from 3:4 on.
    engine::Vector3 GetScreenRatioOffsettedPosition(const engine::SceneObject& marker,
                                                    const engine::Vector3& offset) const;

    void OnCreate() override;
    void OnFrame() override;

private:
    struct Running {
        const UI3DTweenAnimation* tween;
        const CharacterUI3DSceneData* character;
        double startTime;
        engine::Vector3 position, scale;  // at the start
        engine::Quaternion rotation;
    };
    enum class Stage { Idle, Entrance, Custom, Exit };

    using Spot = std::pair<const engine::SceneObject*, engine::Vector3>;  // a marker, and the offset on wide screens

    const UI3DSceneDescriptor* Find(std::string_view sceneName) const;
    void PlaceCamera();
    void SetLens();
    void FollowScreen();  // after a change of the window's aspect ratio
    void Place(const CharacterUI3DSceneData& character);
    void Place(const ItemUI3DSceneData& item) const;
    void Release(const CharacterUI3DSceneData& character) const;
    void Release(const ItemUI3DSceneData& item) const;
    void EndScene();

    static Spot TargetOf(const UI3DTweenAnimation& tween, const CharacterUI3DSceneData& character);
    engine::Vector3 PositionOf(const Spot& spot) const {
        return GetScreenRatioOffsettedPosition(*spot.first, spot.second);
    }
    template <class Which>
    bool Start(Stage stage, const Which& which);  // false when there is no such animation
    void ClearAnimations();
    void InitActualAnimationSet(std::vector<Running>& animationSet) const;
    void UpdateAnimation(const Running& running, float time) const;
    void FinalizeAnimation(const Running& running);
    void ActualAnimationSetEnded();
    bool TakesRequests(const std::string& animationName) const;

    engine::Ref<engine::Camera> ui3dCamera_;
    CameraData defaults_;
    float aspect_ = 0;  // of the screen that the scene is set up for
    const UI3DSceneDescriptor* actualScene_ = nullptr;
    std::map<const CharacterUI3DSceneData*, Spot> spots_;  // where its characters stand
    Stage stage_ = Stage::Idle;
    std::vector<Running> animationsInPlay_;
    bool animationsInPlayForcedCleared_ = false;  // true: ActualAnimationSetEnded() isn't called for them
    std::string pendingShowScene_;
    bool isHidePending_ = false;
    std::vector<std::pair<std::string, bool>> pendingCustomAnimations_;  // ids, and whether they are skipped
    bool cameraWasPaused_ = false;
};
