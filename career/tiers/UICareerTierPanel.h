#pragma once
// A stage of the career before it is played: its card, and the button that starts it.
#include <memory>

#include "engine/base/Math.h"
#include "ui/UIWindow.h"

class UITierItem;
struct CareerStageData;
namespace engine {
class Button;
class Camera;
class Text;
}  // namespace engine

class UICareerTierPanel : public UIWindow {
public:
    static constexpr engine::Color objectiveCompletedColor{230 / 255.0f, 77 / 255.0f, 59 / 255.0f, 1};
    static constexpr engine::Color objectiveUncompletedColor{160 / 255.0f, 45 / 255.0f, 30 / 255.0f, 1};

    // Set by the scene
    engine::Ref<UITierItem> localTierItem;
    engine::Ref<engine::Button> btPlay;
    engine::Ref<engine::Text> tfPlayButtonLabel;
    engine::Ref<engine::SceneObject> LowerPoint, HigherPoint;  // the button fills the height between them,
    engine::Ref<engine::Camera> cam;                           // as this camera sees it

    void OnShow(std::shared_ptr<CareerStageData> stage);
    void OnForcedRemove() {}
    void Setup(std::shared_ptr<CareerStageData> stage);
    static void SetupObjectiveState(engine::SceneObject& objective, bool completed);

    void Signal_OnPlayCareerTierRelease();
    void Signal_OnContinueRelease();
    void Signal_OnBtCloseRelease() { Signal_OnCloseRelease(); }
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }
    void ClosePopupInternalDelayed(float delay) { CloseAfter(delay); }
    static void StartGamePlay();  // the current stage's mini-game, once the stadium is loaded

    void OnFrame() override;

private:
    void LoadMiniGame();
    void OnLeft() override;

    std::shared_ptr<CareerStageData> internalStageData_;
    bool dirtyLayout_ = false;
};
