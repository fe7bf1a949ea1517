#pragma once
// A page with nothing but a loading icon.
#include "engine/scene/Component.h"

class UIPage;

class UIWaitingPage : public engine::Component {
public:
    engine::Ref<engine::SceneObject> loadingIcon;

    void Signal_OnShow(UIPage* page);
    void Signal_OnHide(UIPage*) {}

    void OnFrame() override;
};
