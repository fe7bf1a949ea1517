#pragma once
// The full-screen fade between the menus, matches and replays. It takes real time, so it goes on while the game stands
// still. A fade in the direction in which the last one went is ignored, unless the screen is back at its start.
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
    engine::Ref<engine::SceneObject> AnimatedLoadingTransform;  // turns
    bool loading = false;

    static UIFader* Instance();
    static float Alpha();     // 0 transparent, 1 black
    static bool IsActive();   // something of the screen is covered
    static void ResetFade();  // transparent at once

    // Seconds, and seconds until it begins. Black in 0 s comes at once, whatever the delay.
    static void FadeToBlack(float t, float delay = 0);
    static void FadeToTransparent(float t, float delay = 0);
    // Waits, fades to black, calls the function with the value, and fades back. Nothing while a fade shows.
    static void FadeInAndOut(float fWait, float fIn, float fOut, RulesCheckFunction pFunction = {},
                             bool bScoredParam = false);

    // Whatever went before. From `startingValue`, or below 0 from where it is; `duration` is that of the whole way.
    void StartFadeOut(float duration, float startingValue, float delay) { Start(startingValue, 1, duration, delay); }
    void StartFadeIn(float duration, float startingValue, float delay) { Start(startingValue, 0, duration, delay); }
    void Reset();  // also without the loading icon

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
