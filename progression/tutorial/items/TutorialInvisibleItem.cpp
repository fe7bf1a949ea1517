#include "progression/tutorial/items/TutorialInvisibleItem.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(TutorialInvisibleItem, TutorialGroupMember) {
    FIELDS(animateEntranceInState, animateEntranceInStep, appearDelay, appearDuration);
    type.Needs<engine::CanvasGroup>();
}

void TutorialInvisibleItem::OnStart() {
    Subscribe();
    const TutorialManager* tutorial = TutorialManager::Get();
    animationDone_ =
        tutorial && tutorial->IsInState(animateEntranceInState) && tutorial->GetTutorialStep() >= animateEntranceInStep;
    SetUsable(TutorialAllowsUse(), false);
}

void TutorialInvisibleItem::OnTutorialStateChanged(bool /*gfxLocked*/, bool usable, int state, int step) {
    SetUsable(usable, state == animateEntranceInState && step == animateEntranceInStep);
}

void TutorialInvisibleItem::SetUsable(bool usable, bool animateEntrance) {
    const bool enters = animateEntrance && !animationDone_;
    usable_ = usable || animateEntrance || animationDone_;
    delayTimer_ = enters ? appearDelay : 0;
    appearTimer_ = enters ? appearDuration : 0;
    engine::CanvasGroup& group = *Get<engine::CanvasGroup>();
    group.interactable = group.blocksRays = usable_;
    if (!enters) group.SetAlpha(usable_ ? 1 : 0);
}

void TutorialInvisibleItem::OnFrame() {
    engine::CanvasGroup& group = *Get<engine::CanvasGroup>();
    if (usable_ && delayTimer_ > 0) {
        delayTimer_ -= engine::Time::Delta();
        group.SetAlpha(0);
    } else if (appearTimer_ > 0) {
        animationDone_ = true;
        appearTimer_ -= engine::Time::Delta();
        group.SetAlpha(1 - appearTimer_ / appearDuration);
    } else if (group.Alpha() < 1 && !(TutorialManager::Get() && TutorialManager::Get()->IsInTutorial())) {
        group.SetAlpha(1);
    }
}
