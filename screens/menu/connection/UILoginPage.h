#pragma once
// Where the game ends up without a session: the player logs in again, or practises offline.
#include "engine/scene/PerRun.h"
#include "ui/UIMenuPage.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

class UILoginPage : public UIMenuPage {
public:
    static inline engine::PerRun<bool> forceHideAll;  // the next time the page shows, it offers no login

    engine::Ref<engine::Text> tfLoginInvite;
    engine::Ref<engine::SceneObject> LoginFacebookButton, PlayAsGuestButton, PracticeOfflineButton;
    engine::Ref<engine::Animator> anim;

    static void StartOfflinePractice();  // uses what the device has stored of the player

    void Signal_OnShow() override;
    void OnBtFacebookLoginRelease();
    void OnBtGuestLoginRelease();
    void OnBtOfflineRelease();

private:
    void OnLeaving(const std::string& pageName) override;
    bool HasLeft() const override;
};
