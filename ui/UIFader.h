#pragma once
// The full-screen fade between the menus, matches and replays. A fade runs in real time, so it goes on while the game
// is paused. A fade in the same direction as the last one is ignored, unless the screen is back where it starts.
#include <functional>

#include "engine/draw/HiddenPicture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class CanvasGroup;
}

class UIFader : public engine::Component {
public:
    using RulesCheckFunction = std::function<void(bool)>;

    // Set by the scene
    engine::Ref<engine::CanvasGroup> fadeGo;                    // the black picture
    engine::Ref<engine::CanvasGroup> LoadingCanvasGroup;        // shown with it while `loading`
    engine::Ref<engine::SceneObject> AnimatedLoadingTransform;  // rotates while `loading`
    bool loading = false;

    static UIFader* Instance();
    static float Alpha();     // 0 transparent, 1 black
    static bool IsActive();   // the screen is at least partly covered
    static void ResetFade();  // transparent at once

    // Duration and delay in seconds. A fade to black with duration 0 ignores its delay.
    static void FadeToBlack(float t, float delay = 0);
    static void FadeToTransparent(float t, float delay = 0);
    // Waits, fades to black, calls the function with `bScoredParam`, and fades back. The waits count game time. Ignored
    // while the screen is covered or a fade runs.
    static void FadeInAndOut(float fWait, float fIn, float fOut, RulesCheckFunction pFunction = {},
                             bool bScoredParam = false);

    // These are never ignored. `startingValue` below 0: the current value. `duration`: for the whole way from 0 to 1.
    void StartFadeOut(float duration, float startingValue, float delay) { Start(startingValue, 1, duration, delay); }
    void StartFadeIn(float duration, float startingValue, float delay) { Start(startingValue, 0, duration, delay); }
    void Reset();  // ResetFade(), and hides the loading icon

    void OnCreate() override;
    void OnFrame() override;

private:
    enum class Direction { None, ToBlack, ToTransparent };

    engine::Routine InAndOut(float wait, float in, float out, RulesCheckFunction function, bool scored);
    void Start(float from, float to, float seconds, float delay);
    void SetValue(float value);
    void ShowLoading();

    Direction last_ = Direction::None;
    float value_ = 0, startValue_ = 0, endValue_ = 0;
    double startTime_ = -1, endTime_ = -1;  // real time; -1: no fade runs
    engine::HiddenPicture behind_;
};
