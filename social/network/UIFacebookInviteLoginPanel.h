#pragma once
// Asks a guest to log in at the social network, and shows him what he gets for it.
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIFacebookInviteLoginPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfDescr1, tfDescr2, tfDescr3, tfDescr4, tfLoginFacebookDescrBtnLabel;

    void OnShow() override;
    void ClosePopupInternal() { Close(); }
    void Signal_OnCloseRelease() override;
    void Signal_OnLoginWithFacebookRelease();

private:
    void OnLeft() override;

    bool doFacebookLogin_ = false;  // once the panel has closed
};
