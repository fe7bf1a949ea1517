#include "screens/match/results/UIRewardPage.h"

void UIRewardPage::Signal_OnShow() {}
void UIRewardPage::Signal_OnHide() {}
void UIRewardPage::OnEnable() {}
void UIRewardPage::OnFrame() {}
void UIRewardPage::OnDisable() {}
void UIRewardPage::OnHomeClick(FooterBar*) {}
void UIRewardPage::OnFriendClick(FooterBar*) {}
void UIRewardPage::OnCustomizeClick(FooterBar*) {}
void UIRewardPage::OnShopClick(FooterBar*) {}
