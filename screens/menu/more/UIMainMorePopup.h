#pragma once
// The other ways to play: practice, the wheel and the lucky shot.
#include <functional>
#include <string>
#include <string_view>

#include "screens/menu/main/FreeSpinCountdown.h"
#include "ui/UIWindow.h"

class CountdownShower;
class UIMainPage;
namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

class UIMainMorePopup : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> spinAndWinContainer, SpecialBadgeGo;
    engine::Ref<engine::Text> spinTimeLeft, TfSpecialBadge;
    engine::Ref<engine::SceneObject> luckyShotContainer, premiumLuckyShotCountGo, lockedObj;
    engine::Ref<engine::Text> tfLuckyShotTitle, tfLuckyShotTimer, tfPremiumLuckyShotCount;
    engine::Ref<CountdownShower> tfLuckyShotCountdown;
    engine::Ref<engine::Button> luckyShotButton;
    engine::Ref<engine::UIImage> luckyShotBg;

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    void Signal_OnCloseRelease() override;
    void Signal_OnSpinAndWinRelease();
    void Signal_OnPracticeRelease();
    void Signal_OnLuckyShotRelease();
    void Signal_OnLuckyShotLockedRelease();

    void OnLuckyShotStatusUpdate();
    void SetOwnedPremiumShot();
    void CheckPadlockAnim();  // stops the padlock if it shakes
    void UpdateFreeSpinCountdownLabel() { freeSpin_.Update(*spinTimeLeft); }
    static std::string BuildFreeSpinCountdownText(float remainingSeconds) {
        return FreeSpinCountdown::BuildFreeSpinCountdownText(remainingSeconds);
    }

private:
    void OnLeft() override;
    void ShowLuckyShot();
    void ShowLuckyShotTime(std::string_view beforeTime);
    void ShowLuckyShotNote(const std::string& note);
    void LeaveFor(const std::function<void(UIMainPage&)>& action);

    FreeSpinCountdown freeSpin_;
};
