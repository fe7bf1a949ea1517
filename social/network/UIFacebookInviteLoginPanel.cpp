#include "social/network/UIFacebookInviteLoginPanel.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(UIFacebookInviteLoginPanel, UIWindow) {
    FIELDS(tfDescr1, tfDescr2, tfDescr3, tfDescr4, tfLoginFacebookDescrBtnLabel);
    METHODS(Signal_OnLoginWithFacebookRelease);
}

// These texts begin with a dash and a space; the panel has pictures in their place.
static std::string WithoutBullet(std::string_view key) {
    return engine::ToUtf8(engine::ToUtf32(Translate(key)).erase(0, 2));
}

void UIFacebookInviteLoginPanel::OnShow() {
    tfDescr1->SetText(WithoutBullet("fb_login_invite_descr1"));
    tfDescr2->SetText(WithoutBullet("fb_login_invite_descr2"));
    tfDescr3->SetText(WithoutBullet("fb_login_invite_descr3"));
    tfDescr4->SetText(WithoutBullet("fb_login_invite_descr4"));
    const int prize = ConfigurationManager::Instance()->GetFacebookBonusValue();
    tfLoginFacebookDescrBtnLabel->SetText(Translate("menu_login_fb_prize", prize));
    Show(tfLoginFacebookDescrBtnLabel->Owner().Parent(), prize > 0);
    doFacebookLogin_ = false;
    Enter();
    GameManager::Instance()->SetFacebookInviteLoginAlreadyShown(PlayerData::Instance()->userData.Level());
}

void UIFacebookInviteLoginPanel::Signal_OnCloseRelease() {
    if (!Press()) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIIncentivizationPopupDismiss("login");
    ClosePopupInternal();
}

void UIFacebookInviteLoginPanel::Signal_OnLoginWithFacebookRelease() {
    if (!Press()) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIIncentivizationPopupClick("login");
    doFacebookLogin_ = true;
    ClosePopupInternal();
}

void UIFacebookInviteLoginPanel::OnLeft() {
    const bool isGuest = PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::guest;
    if (doFacebookLogin_ && isGuest && ServerConnection::Instance()->IsConnected()) {
        UIRoot::SetInputsEnabled(false);
        menus::LoginForPrize();
    }
    UIRoot::Instance()->RemoveFacebookInviteLoginPanel();
}
