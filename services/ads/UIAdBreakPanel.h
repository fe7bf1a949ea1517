#pragma once
// Announces a video between matches: it fades in, waits a moment and requests the video. The video's end hides it.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class CanvasGroup;
class UIImage;
}  // namespace engine

class UIAdBreakPanel : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::CanvasGroup> myCanvasGroup;
    engine::Ref<engine::UIImage> myPanel;

    // From the configuration
    float fadeInSeconds = 1, fadeOutSeconds = 0, waitSeconds = 1;
    float panelAlphaValue = 0.8f;

    void OnShow();
    void OnHide();

    void OnCreate() override { ReadParameters(); }
    void OnFrame() override;
    void OnDisable() override;

private:
    void ReadParameters();
    void ResetGroup(bool takesTouches);
    engine::Routine FadeTo(float target);
    engine::Routine FadeInAndRequestVideo();
    engine::Routine FadeOutAndHide();

    engine::RoutineHandle fade_;
    bool adRequestInFlight_ = false;
};
