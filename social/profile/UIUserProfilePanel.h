#pragma once
// The player's own profile, over the whole screen, with buttons to his balls and his achievements.
#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

class UIUserDataContent;
class UIUserDataHeader;

namespace engine {
class Button;
class Text;
}  // namespace engine

class UIUserProfilePanel : public UIWindow {
public:
    static inline engine::PerRun<bool> panelStillOpened;  // the achievements lie over it

    // Set by the scene
    engine::Ref<UIUserDataContent> userDataContent;
    engine::Ref<UIUserDataHeader> userDataHeader;
    engine::Ref<engine::SceneObject> currencyBarPlaceholder, achievementsBadgeGo, AchiGoogleButton, FooterBar;
    engine::Ref<engine::Text> tfAchievementsTotal, tfAchievementsBadgeValue;
    engine::Ref<engine::Button> btBack;

    void UpdateAchievementsBadge();
    void RestoreBtns();
    void ActivateChildren() { RestoreBtns(); }

    void Signal_OnShow() override;
    void Signal_OnBackRelease(bool forced);
    void OnBackButtonAction() override { Signal_OnBackRelease(false); }
    void Signal_OnBallsRelease();
    void Signal_OnAchiRelease();
    void Signal_OnAchievementsGooglePlayRelease();

protected:
    void OnEntered() override;
    void OnLeft() override;

private:
    void ClosePanel(bool forced);
};
