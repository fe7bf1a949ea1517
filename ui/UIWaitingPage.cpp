#include "ui/UIWaitingPage.h"

#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "ui/UIPage.h"
#include "ui/UIWaitingPanel.h"

static const auto type = engine::Describe<UIWaitingPage>("UIWaitingPage")
                             .Field("loadingIcon", &UIWaitingPage::loadingIcon)
                             .Method("Signal_OnShow", &UIWaitingPage::Signal_OnShow)
                             .Method("Signal_OnHide", &UIWaitingPage::Signal_OnHide);

void UIWaitingPage::Signal_OnShow(UIPage*) {
    if (ServerConnection* connection = ServerConnection::Instance())
        connection->state = ServerConnection::ClientState::Offgame;
}

void UIWaitingPage::OnFrame() {
    UIWaitingPanel::TurnLoadingIcon(loadingIcon);
}
