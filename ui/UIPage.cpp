#include "ui/UIPage.h"

#include "ui/UIManager.h"
#include "ui/UIMenuPage.h"

DESCRIBE(UIPage) {
    FIELDS(onEnter, onExit, showOnAwake, keepInStack, hasBackButton);
}

void UIPage::OnCreate() {
    UIManager* manager = UIManager::Get();
    if (showOnAwake && manager && manager->ActivePage() != this) manager->GoToPage(this);
}

void UIPage::OnEnable() {
    if (UIMenuPage* page = Get<UIMenuPage>()) page->Stay();
}

void UIPage::OnEnd() {
    if (UIManager* manager = UIManager::Get()) manager->RemovePage(this);
}

void TellActivePage(std::string_view message) {
    const UIManager* manager = UIManager::Get();
    if (UIPage* page = manager ? manager->ActivePage() : nullptr) page->Owner().Send(message);
}
