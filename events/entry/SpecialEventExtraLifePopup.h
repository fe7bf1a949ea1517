#pragma once
// After the last life of a run: offers one more for watching a video, and shows the next prize. The server grants the
// life.
#include "ui/UIWindow.h"

class ActiveEventState;
class SpecialEventCupPrizeInfo;
namespace engine {
class Button;
class Text;
}  // namespace engine

class SpecialEventExtraLifePopup : public UIWindow {
public:
    static constexpr float MIN_OPEN_TIME = 5.2f;  // real seconds before it can be closed

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescriptionLow, tfDescriptionHight, tfYes;
    engine::Ref<engine::Button> yesBt;
    engine::Ref<SpecialEventCupPrizeInfo> prizeInfo;

    void OnShow() override;
    void Signal_OnYesRelease();
    void Signal_OnCloseRelease() override;
    void ExtraLifeRewardSuccess() { Close(); }
    void ExtraLifeFail();

protected:
    void OnLeft() override;

private:
    void ShowPrize(const ActiveEventState& event) const;

    double showTime_ = 0;
};
