#include "career/modes/UIUpgradeInfoPanel.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIUpgradeInfoPanel, UIWindow) {
    FIELDS(tfTitle, tfMessage, tfSkillsBtnLabel);
    METHODS(Signal_OnSkillsRelease);
}

void UIUpgradeInfoPanel::OnShow() {
    ShowText(tfTitle, Translate("upgrade_info_title_1_5"));
    ShowText(tfMessage, Translate("upgrade_info_descr_1_5"));
    ShowText(tfSkillsBtnLabel, Translate("skills_btn_label"));
    showSkillsPanel_ = false;
    UISound::Panel();
    Enter();
}

void UIUpgradeInfoPanel::Signal_OnSkillsRelease() {
    if (!Press(Gate::None)) return;
    showSkillsPanel_ = true;
    Close();
}

void UIUpgradeInfoPanel::OnLeft() {
    Remove();
    if (showSkillsPanel_) UIRoot::Instance()->ShowSkillsPanel(nullptr);
}
