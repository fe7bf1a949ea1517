#include "ui/dialogs/UIWaitingPage.h"

#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/UIPage.h"

DESCRIBE(UIWaitingPage) {
    FIELDS(loadingIcon);
    METHODS(Signal_OnShow, Signal_OnHide);
}

void UIWaitingPage::Signal_OnShow(UIPage*) {
    if (ServerConnection* connection = ServerConnection::Instance())
        connection->state = ServerConnection::ClientState::Offgame;
}

void UIWaitingPage::OnFrame() {
    UIWaitingPanel::TurnLoadingIcon(loadingIcon);
}
