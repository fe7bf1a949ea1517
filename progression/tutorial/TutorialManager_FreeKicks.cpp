// Unlocks the free kicks: first their button's animation, then their popup. The main page calls this every frame.
#include <utility>

#include "engine/animation/Animator.h"
#include "progression/tutorial/items/TutorialItem.h"
#include "progression/tutorial/states/FreeKicksUnlocked.h"
#include "progression/tutorial/TutorialManager.h"

void TutorialManager::ResetFreeKicksUnlockFlow() {
    freeKicksUnlockAnimationBegun_ = freeKicksUnlockAnimationComplete_ = false;
}

bool TutorialManager::IsFreeKicksNavBarTutorialActive() const {
    return IsInState(TutorialStates::FreeKicksUnlocked) && IsInStep(-1);
}

void TutorialManager::ShowNavBarHomeTutorial() {
    StartUIAnimation("PointMain", 1, 0);
}

// --- The button

void TutorialManager::BeginFreeKicksButtonUnlockAnimation() {
    if (!IsInState(TutorialStates::FreeKicksUnlocked) || tutorialStep_ < 0 || freeKicksUnlockAnimationBegun_) return;
    TutorialItem* button = FindTutorialItem(FreeKicksButtonTutorialGroupId);
    if (!button || !button->Owner().IsActive()) return;
    freeKicksUnlockAnimationBegun_ = true;
    button->BeginUnlockAnimationFromTutorial();
}

// If the button can't be seen, the sequence counts as complete.
bool TutorialManager::IsFreeKicksButtonUnlockSequenceComplete() {
    if (!IsInState(TutorialStates::FreeKicksUnlocked) || tutorialStep_ < 0) return false;
    const TutorialItem* button = FindTutorialItem(FreeKicksButtonTutorialGroupId);
    if (!button || !button->Owner().IsActive()) return true;
    if (!freeKicksUnlockAnimationBegun_) return false;
    if (!button->usable && !button->isUnlocking) return true;  // a page in between has locked it again
    if (const auto* animator = button->Get<engine::Animator>()) {
        const engine::Animator::State look = animator->Current();
        if (look.Is("locked") || (look.Is("unlock") && look.time < FreeKicksUnlockPopupLeadNormalizedTime))
            return false;
    }
    return button->usable;
}

void TutorialManager::MarkFreeKicksUnlockAnimationComplete() {
    if (!std::exchange(freeKicksUnlockAnimationComplete_, true)) UpdateAffectedItems();
}

// --- The popup

void TutorialManager::AdvanceFreeKicksUnlockToPopupStep() {
    if (!IsInState(TutorialStates::FreeKicksUnlocked)) return;
    MarkFreeKicksUnlockAnimationComplete();
    while (Current() && tutorialStep_ < FreeKicksUnlocked::UnlockPopupStep && tutorialStep_ + 1 < Current()->steps)
        Step();
}

bool TutorialManager::IsFreeKicksUnlockPopupTutorialActive() const {
    return IsInState(TutorialStates::FreeKicksUnlocked) && IsInStep(FreeKicksUnlocked::UnlockPopupStep);
}

void TutorialManager::ShowUnlockPopupPlayTutorial() {
    ResetTutorialHandAnchoredPosition();
    StartUIAnimation("NewPlayTap", 1, 0);
}

void TutorialManager::CompleteFreeKicksUnlockPopupTutorialStep() {
    if (!IsFreeKicksUnlockPopupTutorialActive()) return;
    EndAllUIAnimations();
    Step();
}
