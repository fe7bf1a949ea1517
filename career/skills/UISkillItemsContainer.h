#pragma once
// A row of the skills panel, which makes its two cards.
#include "engine/scene/Component.h"

class UISkillItem;

class UISkillItemsContainer : public engine::Component {
public:
    engine::Ref<engine::SceneObject> skillItemPrefab, skillItem1Placeholder, skillItem2Placeholder;
    engine::Ref<UISkillItem> skillItem1, skillItem2;

    void OnCreate() override;
};
