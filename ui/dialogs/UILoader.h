#pragma once
// The one loading screen. It appears and disappears with an animation, and can show the progress.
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
    // Set by the scene. Only the progress bar, its text and its canvas group are required.
    engine::Ref<engine::Animator> myAnimator;  // of content/animations/Loader.xml
    engine::Ref<engine::SceneObject> loadSpinner;
    float spinSpeed = 0.5f;  // turns a second
    engine::Ref<UIBar> updateBarUIBar;
    engine::Ref<engine::CanvasGroup> updateBarCanvasGroup;
    engine::Ref<engine::Text> updateBarText;
    float updateBarFadeSpeed = 2;  // of its opacity, a second

    static bool IsActive();  // also while it appears and disappears

    void LoadingStart(bool showProgressBar, bool noFade);
    void SetProgressBar(bool visibility, float percentage);  // 0 to 1
    void LoadingEnd();                                       // waits until it has appeared, and all behind it is drawn

    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowProgress();

    bool progressBar_ = false, endRequested_ = false;
    float progress_ = 0, shownProgress_ = -1;
    engine::HiddenPicture behind_;
};
