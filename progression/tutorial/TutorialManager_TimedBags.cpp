// Keeps the main page, the first timed bag and the lessons about it in sync.
#include "economy/timedbags/TimedBag.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/TutorialState.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/UIRoot.h"

static bool IsAboutTimedBags(const TutorialState* state) {
    const std::string_view name = state ? state->Type().Name() : std::string_view();
    return name == TutorialStates::BeforeTimedBagsTutorial || name == TutorialStates::TimedBagsTutorial ||
           name == TutorialStates::OpenTimedBagsTutorial;
}

bool TutorialManager::IsTutorialBag(const TimedBag* bag) {
    return bag && bag->data && (bag->data->id == TutorialBagId || bag->data->Category == BagCategory::tutorial);
}

bool TutorialManager::IsTimedBagTutorialBlockingMainMenu() const {
    return !IsCompleted() && IsAboutTimedBags(Current());
}

bool TutorialManager::IsTimedBagSlotInteractionAllowed() const {
    return ShouldKeepTimedBagSlotClickable(TimedBagSlotTutorialGroupId);
}

bool TutorialManager::ShouldBlockTutorialBagCooldownClick(const TimedBag* bag) const {
    return IsTutorialBag(bag) && bag->state == TimedBagState::waiting && !IsCompleted() &&
           IsInState(TutorialStates::OpenTimedBagsTutorial) && IsInStep(0);
}

// --- Until the bag is opened

void TutorialManager::EnsureTimedBagFlowOnMainMenu() {
    if (!IsTimedBagSlotInteractionAllowed() || IsInState(TutorialStates::OpenTimedBagsTutorial)) return;
    if (!IsInState(TutorialStates::TimedBagsTutorial)) GoToState(TutorialStates::TimedBagsTutorial);
    if (IsInState(TutorialStates::TimedBagsTutorial) && IsInStep(0)) Step();
    UpdateAffectedItems();
    WakeMainPage();
    if (uiCanvasGroup_) uiCanvasGroup_->blocksRays = false;
    OpenBagSlotsToTouches();
}

void TutorialManager::EnsureOpenTimedBagTutorialAfterUnlock() {
    TimedBagManager* bags = IsCompleted() ? nullptr : TimedBagManager::Get();
    if (!bags || !*TimedBagManager::AreTimedBagsEnabled || !bags->IsThereBagOpening()) return;
    if (IsInState(TutorialStates::TimedBagsTutorial)) {
        if (!exitedGracefully_) StateExit();  // usually the panel's button has done that
        DropState();
    }
    if (!IsInState(TutorialStates::OpenTimedBagsTutorial)) GoToState(TutorialStates::OpenTimedBagsTutorial);
    EnsureTimedBagFlowOnMainMenu();
}

void TutorialManager::OnTimedBagBecameReady() {
    EnsureTimedBagFlowOnMainMenu();
    if (IsInState(TutorialStates::OpenTimedBagsTutorial) && IsInStep(0) && TimedBagManager::Get()->IsThereBagReady())
        Step();
}

// --- After the bag was opened

void TutorialManager::CompleteOpenTimedBagTutorialFlow() {
    if (!*TUTORIAL) return;
    Initialize();
    for (TutorialState* state : allTutorials_) state->done |= IsAboutTimedBags(state);
    EndAllUIAnimations();
    HideTutorialText();
    DropState();
    exitedGracefully_ = true;
    RestoreMainMenuInputs();
    UpdateAffectedItems();
    EndTutorials();
}

void TutorialManager::RestoreMainMenuAfterTimedBagReward() {
    if (!*TUTORIAL || !IsCompleted()) return;
    EndAllUIAnimations();
    RestoreMainMenuInputs();
    if (IsAboutTimedBags(Current()) || IsInState(TutorialStates::FreeKicksTutorialMain)) DropState();
    UpdateAffectedItems();
    if (UIRoot* root = UIRoot::Instance()) root->ShowChangeNamePanelIfNeededOnMainMenu();
}

void TutorialManager::WakeMainPage() {
    UIRoot::SetInputsEnabled(true);
    if (UIMainPage* page = UIRoot::Instance() ? UIRoot::Instance()->MainPage.Get() : nullptr)
        page->ToggleLoading(false);
}

void TutorialManager::RestoreMainMenuInputs() {
    if (UIRoot* root = UIRoot::Instance()) {
        root->RemoveInputBlockingPanel();
        if (root->infoTimedBagPanel.IsActive()) root->RemoveInfoTimedBagPanel();
    }
    WakeMainPage();
}
