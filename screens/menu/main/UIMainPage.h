#pragma once
// The first page of the menus.
#include "engine/scene/Component.h"
#include "ui/shell/FooterHandlerInterface.h"

class UIPage;

class UIMainPage : public engine::Component, public FooterHandlerInterface {
public:
    engine::Ref<engine::SceneObject> currencyBarPlaceholder;
    bool exiting = false;  // on the way to another screen: its buttons rest

    bool IsPageEnterAnimDone() const { return true; }  // before that the back key does nothing

    void Signal_OnShow(UIPage* page);
    void Signal_OnHide(UIPage* page);

    void Setup() override;
    void OnHide() override;
};
