#pragma once
// The options.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIOptionsPopup : public engine::Component {
public:
    void DisableElementsForFPS();
    void ReEnableElementsForFPS();
    static inline engine::PerRun<bool> ShowCredits{true}, ShowCheatButton;
    // The blocks of its column from the top: one of the first three shows.
    engine::Ref<engine::SceneObject> accountPanelNotConnected, accountPanelLoggedIn, accountPanelNotLoggedIn;
    engine::Ref<engine::SceneObject> accountCommon, settingsPanel, infoPanel;
    engine::Ref<engine::SceneObject> languageRow, scroller;
};
