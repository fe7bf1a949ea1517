#include "screens/match/pause/UIContinuePlayPanel.h"

void UIContinuePlayPanel::OnShow() {}
void UIContinuePlayPanel::OnHide() {}
void UIContinuePlayPanel::Signal_OnCloseRelease() {}
void UIContinuePlayPanel::OnLeft() {}
