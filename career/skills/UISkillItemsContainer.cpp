#include "career/skills/UISkillItemsContainer.h"

#include "career/skills/UISkillItem.h"
#include "engine/scene/Type.h"
#include "screens/menu/main/MenuActions.h"

DESCRIBE(UISkillItemsContainer) {
    FIELDS(skillItemPrefab, skillItem1Placeholder, skillItem2Placeholder);
}

void UISkillItemsContainer::OnCreate() {
    auto make = [&](engine::SceneObject* placeholder) {
        engine::SceneObject* card = menus::Instantiate(skillItemPrefab, placeholder);
        card->SetName("SkillItem");
        return card->Get<UISkillItem>();
    };
    skillItem1 = make(skillItem1Placeholder);
    skillItem2 = make(skillItem2Placeholder);
}
