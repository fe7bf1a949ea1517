#include "ui/UIPage.h"

#include "ui/UIManager.h"

static const auto type = engine::Describe<UIPage>("UIPage")
                             .Field("onEnter", &UIPage::onEnter)
                             .Field("onExit", &UIPage::onExit)
                             .Field("showOnAwake", &UIPage::showOnAwake)
                             .Field("keepInStack", &UIPage::keepInStack)
                             .Field("hasBackButton", &UIPage::hasBackButton);

void UIPage::OnCreate() {
    UIManager* manager = UIManager::Get();
    if (showOnAwake && manager && manager->ActivePage() != this) manager->GoToPage(this);
}

void UIPage::OnEnd() {
    if (UIManager* manager = UIManager::Get()) manager->RemovePage(this);
}
