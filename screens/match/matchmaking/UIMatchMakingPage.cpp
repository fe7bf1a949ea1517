#include "screens/match/matchmaking/UIMatchMakingPage.h"

void UIMatchMakingPage::Signal_OnShow() {}
void UIMatchMakingPage::Signal_OnHide() {}
void UIMatchMakingPage::GoToPageInternal(const std::string&) {}
void UIMatchMakingPage::OnFrame() {}
