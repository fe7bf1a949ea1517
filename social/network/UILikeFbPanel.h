#pragma once
// Asks the player to like the game's page. The network's own button shows while this panel is in front.
#include "ui/UIWindow.h"

namespace engine {
class Button;
}

class UILikeFbPanel : public UIWindow {
public:
    engine::Ref<engine::Button> likeBtn;

    void OnShow() override;
    void OnHide() override;
    void ClosePopupInternal();
    void Signal_OnCloseRelease() override;
    void Signal_OnLikeRelease();

    void OnFrame() override;

private:
    void OnEntered() override;
    void FollowWhatCovers() const;

    bool hasEntered_ = false;
    double lastConnectionCheck_ = 0;  // real time
};
