#pragma once
// The one loading screen: it comes and goes with an animation, and can show how far things are.
#include "core/Manager.h"
#include "engine/draw/HiddenPicture.h"

class UIBar;
namespace engine {
class Animator;
class CanvasGroup;
class Text;
}  // namespace engine

class UILoader : public Manager<UILoader> {
public:
    // Set by the scene; only the bar with its text and group must be there
    engine::Ref<engine::Animator> myAnimator;  // of content/animations/Loader.xml
    engine::Ref<engine::SceneObject> loadSpinner;
    float spinSpeed = 0.5f;  // turns a second
    engine::Ref<UIBar> updateBarUIBar;
    engine::Ref<engine::CanvasGroup> updateBarCanvasGroup;
    engine::Ref<engine::Text> updateBarText;
    float updateBarFadeSpeed = 2;  // of its opacity, a second

    static bool IsActive();  // also while it comes and goes

    void LoadingStart(bool showProgressBar, bool noFade);
    void SetProgressBar(bool visibility, float percentage);  // 0 to 1
    void LoadingEnd();                                       // once it has come, and what is behind it has been drawn

    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowProgress();

    bool progressBar_ = false, endRequested_ = false;
    float progress_ = 0, shownProgress_ = -1;
    engine::HiddenPicture behind_;
};
