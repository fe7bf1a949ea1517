#pragma once
// Offers lives for a video. The screen that opens it plays the video, tells it the result, and grants the lives.
#include <optional>

#include "ui/UIWindow.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class UIVideoAdsCareerRefillPanel : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfPlay, tfContinue;
    engine::Ref<engine::Button> playButton, continueButton;

    bool hasSeenVideoAd = false;  // or has started one, since the panel opened

    void OnShow() override;  // also activates it
    void OnHide() override;
    void Signal_OnWatchVideoRelease();
    void Signal_OnCloseRelease() override;
    void OnBackButtonAction() override;

    void OnVideoAdsReward();
    void OnVideoAdsSkipped();
    void OnVideoAdsNotAvailable() { OnVideoAdsSkipped(); }

    void OnFrame() override;

private:
    void ShowOffer(bool isRewarded);
    void ShowWaiting();
    engine::Routine AwaitResult();
    void OnLeft() override;

    engine::RoutineHandle waiting_;
    std::optional<bool> isRewarded_;  // nullopt until the video has ended
};
