#pragma once
// The event's badge on the main page.
#include "engine/scene/Component.h"

class UISpecialEventBadgeBase : public engine::Component {
public:
    void OnShow();
    void OnHide();
    void OnChangeLanguage();
};
