#include "progression/tutorial/items/TutorialGroupMember.h"

#include "engine/scene/Type.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(TutorialGroupMember) {
    FIELDS(groupId);
}

bool TutorialGroupMember::IsAlive() const {
    return engine::Ref<const engine::Component>(this).Get() != nullptr;
}

void TutorialGroupMember::Subscribe() {
    if (TutorialManager* tutorial = TutorialManager::Get()) tutorial->Subscribe(this);
}

void TutorialGroupMember::OnEnd() {
    if (TutorialManager* tutorial = TutorialManager::Get()) tutorial->Unsubscribe(this);
}

bool TutorialGroupMember::TutorialAllowsUse() const {
    TutorialManager* tutorial = TutorialManager::Get();
    return !tutorial || tutorial->IsUsable(this);
}
