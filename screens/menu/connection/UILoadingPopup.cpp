#include "screens/menu/connection/UILoadingPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

DESCRIBE(UILoadingPopup) {
    FIELDS(tfLoadingTitle, tfLoadingDescription, tfErrorText, errorGroup, loadingIcon, closeButton);
    METHODS(OnShow, SetLoadingDescritpionText, Signal_BtCloseConnectionRelease, OnBackButtonAction);
}

void UILoadingPopup::OnShow() {
    tfLoadingTitle->SetText("LOADING...");
    SetLoadingTitleVisibility(true);
    Show(tfLoadingDescription, true);
    Show(errorGroup, false);
    Show(closeButton, true);
}

void UILoadingPopup::SetLoadingTitleVisibility(bool visible) {
    Show(tfLoadingTitle, visible);
    Show(loadingIcon, visible);
}

void UILoadingPopup::SetLoadingDescritpionText(const std::string& text) {
    tfLoadingDescription->SetText(text);
}

void UILoadingPopup::SetErrorText(const std::string& text, engine::Color textColor, bool loadingVisible) {
    tfErrorText->SetText(text);
    tfErrorText->SetColor(textColor);
    Show(tfLoadingTitle, loadingVisible);
    Show(tfLoadingDescription, false);
    Show(errorGroup, true);
    Show(loadingIcon, false);
    Show(closeButton, false);
}

void UILoadingPopup::Signal_BtCloseConnectionRelease() {
    Show(closeButton, false);
    ServerConnection::Instance()->LeaveGameQueue("MainPage", false);
    TellActivePage("OnLoadingPopupClose");
}

void UILoadingPopup::OnFrame() {
    UIWaitingPanel::TurnLoadingIcon(loadingIcon);
}
