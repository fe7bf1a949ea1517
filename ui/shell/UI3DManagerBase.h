#pragma once
// Shows figures and things behind the pages, or over them, with a camera of its own. A page names the scene that it
// wants; who is there leaves first, and characters can be sent along ways by the ids of those.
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

    // Set by the scene, and the same from then on
    engine::Ref<engine::SceneObject> ui3dCameraGO;
    std::vector<UI3DSceneDescriptor> allScenes;  // of two with the same name the first one counts

    // Waits until the characters of the scene before have left, unless that is forced. An unknown name changes nothing.
    virtual void ShowScene(const std::string& sceneName, bool forceExit = false,
                           bool dontPlayEnterAnimIfNoOtherSceneIsShowing = false);
    bool HideScene(bool forceExit = false);  // true when none is shown any more

    // All ways of that id. False when there are none, or the scene is on its way out; while it comes in they wait.
    bool PlayAnimation(const std::string& animationName, bool stopCurrent = false);
    bool SkipAnimation(const std::string& animationName);  // to its end

    void PauseRendering();  // by pages that cover everything
    void ResumeRendering();

    std::string GetActualScene() const { return actualScene_ ? actualScene_->SceneName : std::string(); }
    const std::string& GetPendingScene() const { return pendingShowScene_; }
    // The marker's place, moved by the part of the offset that this screen's form asks for.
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
    void FollowScreen();  // the window has another form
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
    bool Start(Stage stage, const Which& which);  // false when there is no such way
    void ClearAnimations();
    void InitActualAnimationSet(std::vector<Running>& animationSet) const;
    void UpdateAnimation(const Running& running, float time) const;
    void FinalizeAnimation(const Running& running);
    void ActualAnimationSetEnded();
    bool TakesRequests(const std::string& animationName) const;

    engine::Ref<engine::Camera> ui3dCamera_;
    CameraData defaults_;
    float aspect_ = 0;  // for which the scene is set up
    const UI3DSceneDescriptor* actualScene_ = nullptr;
    std::map<const CharacterUI3DSceneData*, Spot> spots_;  // where its characters stand
    Stage stage_ = Stage::Idle;
    std::vector<Running> animationsInPlay_;
    bool animationsInPlayForcedCleared_ = false;  // then their end isn't the end of a set
    std::string pendingShowScene_;
    bool isHidePending_ = false;
    std::vector<std::pair<std::string, bool>> pendingCustomAnimations_;  // ids, and whether they are skipped
    bool cameraWasPaused_ = false;
};
