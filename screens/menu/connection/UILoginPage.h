#pragma once
// Where the game ends up without a session: the player logs in again, or practises offline.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIPage;
namespace engine {
class Animator;
class Text;
}  // namespace engine

class UILoginPage : public engine::Component {
public:
    static inline engine::PerRun<bool> forceHideAll;  // at the next showing, it offers no login

    engine::Ref<engine::Text> tfLoginInvite;
    engine::Ref<engine::SceneObject> LoginFacebookButton, PlayAsGuestButton, PracticeOfflineButton;
    engine::Ref<engine::Animator> anim;

    static void StartOfflinePractice();  // makes do with what the device remembers of the player

    void OnShow(UIPage* page);
    void Signal_OnHide(UIPage* /*page*/) {}
    void OnBtFacebookLoginRelease();
    void OnBtGuestLoginRelease();
    void OnBtOfflineRelease();

    void OnFrame() override;

private:
    void GoToPageInternal(const std::string& pageName);

    std::string pageToGo_;  // once it has left
    bool inputEnabled_ = true;
};
