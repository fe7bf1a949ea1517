#include "ui/UIMenuPage.h"

#include <utility>

#include "app/GameManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/UIManager.h"

DESCRIBE(UIMenuPage) {
    FIELDS(currencyBarPlaceholder, figuresScene);
    METHODS(Signal_OnShow, Signal_OnHide, OnShow, GoToPageInternal);
}

void UIMenuPage::Signal_OnShow() {
    ShowCurrencyBar();
    Setup();
    if (!figuresScene.empty()) ShowFigures(figuresScene);
}

void UIMenuPage::Signal_OnHide() {
    OnHide();
    if (!figuresScene.empty()) HideFigures();
}

void UIMenuPage::Setup() {
    FooterManager* footer = FooterManager::Instance();
    if (auto status = FooterStatus(); status && footer) footer->Setup(Owner(), *status);
}

void UIMenuPage::OnHide() {
    FooterManager* footer = FooterManager::Instance();
    if (FooterStatus() && footer) footer->HideBar();
}

void UIMenuPage::ShowCurrencyBar(bool withPlusButtons) const {
    if (!currencyBarPlaceholder) return;
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(withPlusButtons);
}

void UIMenuPage::ShowFigures(const std::string& sceneName) {
    if (UI3DManager* figures = UI3DManager::Get()) figures->ShowScene(sceneName, true, false);
}

void UIMenuPage::HideFigures() {
    if (UI3DManager* figures = UI3DManager::Get()) figures->HideScene(true);
}

void UIMenuPage::GoToPageInternal(const std::string& pageName) {
    if (IsLeaving()) return;
    if (!UIManager::Get()->GetPage(pageName))
        return engine::Log::Warning(engine::Str("there is no page '", pageName, "'"));
    pageToGo_ = pageName;
    OnLeaving(pageName);
    GameManager::Instance()->OnChangingToPage(pageName, false);
}

bool UIMenuPage::GoToPendingPage() {
    if (!IsLeaving() || !HasLeft()) return false;
    UIManager::Get()->GoToPage(std::exchange(pageToGo_, {}));
    return true;
}
