#pragma once
// Tells what a new version of the game has brought, and offers the way to the skills.
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIUpgradeInfoPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfMessage, tfSkillsBtnLabel;

    void OnShow() override;
    void Signal_OnSkillsRelease();

private:
    void OnLeft() override;

    bool showSkillsPanel_ = false;  // once it has gone
};
