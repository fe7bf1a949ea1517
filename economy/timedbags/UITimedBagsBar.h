#pragma once
// The four slots of timed bags on the main page.
#include "engine/scene/Component.h"

class UIMainPage;

class UITimedBagsBar : public engine::Component {
public:
    void OnShow();
    void SetupTimedBagItems(bool changingLanguage);
    engine::Ref<UIMainPage> mainPage;
};
