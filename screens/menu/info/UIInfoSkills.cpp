#include "screens/menu/info/UIInfoSkills.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(UIInfoSkills, UIWindow) {
    FIELDS(tfTitle);
    METHODS(OnShow, Signal_OnOkRelease);
}

void UIInfoSkills::OnShow(bool isTutorial) {
    tfTitle->SetKey(isTutorial ? "skills_info_unlocked_title" : "skills_info_title");
    Enter();
}
