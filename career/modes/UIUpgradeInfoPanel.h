#pragma once
// Shows what is new in this version of the game, with a button to the skills.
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
