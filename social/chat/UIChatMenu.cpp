#include "social/chat/UIChatMenu.h"

void UIChatMenu::OnCreate() {}
