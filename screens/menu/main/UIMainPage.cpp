#include "screens/menu/main/UIMainPage.h"

#include "engine/scene/Type.h"
#include "stage/weather/WeatherManager.h"

DESCRIBE(UIMainPage, UIMenuPage) {
    METHODS(IsPageEnterAnimDone);
}

void UIMainPage::Signal_OnShow() {
    UIMenuPage::Signal_OnShow();
    if (WeatherManager* weather = WeatherManager::Instance()) weather->ResetWeather();
}
