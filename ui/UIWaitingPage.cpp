#include "ui/UIWaitingPage.h"

#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "ui/UIPage.h"
#include "ui/UIWaitingPanel.h"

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
