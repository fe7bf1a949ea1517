#include "social/gifts/UIGiftButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "screens/menu/main/UIMainPage.h"
#include "social/gifts/VazizoGifts.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(UIGiftButton) {
    FIELDS(badgeGo, tfBadgeLabel, button);
    METHODS(Setup, Signal_GiftingClick);
}

void UIGiftButton::Setup() {
    const ServerConnection& connection = *ServerConnection::Instance();
    if (connection.CurrentState() == ClientState::Connecting) return;
    button->interactable = !net::IsOfflineLogin();
    if (!net::IsSocialLogin() || !connection.IsConnected() || net::IsOfflineLogin()) return Show(badgeGo, false);

    const int count = VazizoGifts::Instance()->GetInboxCount();
    if (std::exchange(prevValue_, count) != count) Show(badgeGo, false);  // so that its animation plays again
    Show(badgeGo, count > 0);
    ShowNumber(tfBadgeLabel, count);
}

void UIGiftButton::Signal_GiftingClick() {
    if (!Press(Gate::Valid, "")) return;
    UIMainPage* page = UIRoot::Instance()->MainPage;
    if (net::IsSocialLogin())
        page->OnGiftingRelease();
    else
        page->OnGiftingDisabledRelease();
}
