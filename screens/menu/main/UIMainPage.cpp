#include "screens/menu/main/UIMainPage.h"

#include "engine/scene/Type.h"
#include "stage/weather/WeatherManager.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/UIPage.h"

DESCRIBE(UIMainPage) {
    FIELDS(currencyBarPlaceholder);
    METHODS(IsPageEnterAnimDone, Signal_OnShow, Signal_OnHide);
}

void UIMainPage::Signal_OnShow(UIPage*) {
    exiting = false;
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(true);
    if (WeatherManager* weather = WeatherManager::Instance()) weather->ResetWeather();
    Setup();
}

void UIMainPage::Signal_OnHide(UIPage*) {
    OnHide();
}

void UIMainPage::Setup() {
    if (FooterManager* footer = FooterManager::Instance()) footer->Setup(Owner(), FooterBar::FooterStatus::main);
    if (UI3DManager* figures = UI3DManager::Get()) figures->ShowScene("MainPage_none");
}

void UIMainPage::OnHide() {
    if (FooterManager* footer = FooterManager::Instance()) footer->HideBar();
    if (UI3DManager* figures = UI3DManager::Get()) figures->HideScene(true);
}
