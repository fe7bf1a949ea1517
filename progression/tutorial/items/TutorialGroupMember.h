#pragma once
// What the tutorial's items have in common. In a scene without a tutorial, such as the gallery, all are usable.
#include "engine/scene/Component.h"
#include "progression/tutorial/items/ITutorialAffectedItem.h"

class TutorialGroupMember : public engine::Component, public ITutorialAffectedItem {
public:
    int groupId = 0;

    int GetGroupId() const override { return groupId; }
    bool IsAlive() const override;
    void OnTutorialSessionStart() override {}
    void OnEnd() override;

protected:
    void Subscribe();
    bool TutorialAllowsUse() const;
};
