// The state machine, and its reports to the server.
#include "progression/tutorial/TutorialManager.h"

#include <algorithm>
#include <utility>

#include "analytics/MetrixEvents.h"
#include "analytics/VazizoAdjust.h"
#include "app/GameUtils.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "localbackend/OfflineBackendService.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/items/ITutorialAffectedItem.h"
#include "progression/tutorial/TutorialState.h"
#include "progression/tutorial/TutorialUITexts.h"
#include "ui/UIRoot.h"

DESCRIBE(TutorialManager) {
    FIELDS(hardTutorialsIds, tutorialUIItems, tutorialUIAnimations, uiTexts, uiAlphaChangeSpeed);
    METHODS(SkipTutorials, IsCompleted, GetTutorialStateType, GetTutorialStep);
}

// --- Creation

void TutorialManager::OnCreate() {
    if (*TUTORIAL)
        Initialize();
    else
        GameUtils::DestroyChildrenRecursive(Owner(), false);
}

// Subscribe calls it too, since items may be created before the manager.
void TutorialManager::Initialize() {
    if (std::exchange(initialized_, true)) return;
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Subscribe(this);
    if (tutorialUIItems) uiCanvasGroup_ = tutorialUIItems->Get<engine::CanvasGroup>();
    if (uiCanvasGroup_) desiredUiAlpha_ = uiCanvasGroup_->Alpha();
    for (TutorialState* state : Owner().GetAllBelow<TutorialState>(true)) {
        const auto twin =
            std::ranges::find_if(allTutorials_, [&](const auto& other) { return other->id == state->id; });
        (twin == allTutorials_.end() ? allTutorials_.emplace_back() : *twin) = state;
        state->Owner().SetActive(false);
    }
}

void TutorialManager::OnEnd() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Unsubscribe(this);
}

// --- The current state

TutorialState* TutorialManager::Current() const {
    return *TUTORIAL ? tutorialState_.Get() : nullptr;
}

TutorialState* TutorialManager::Find(int id) const {
    for (TutorialState* state : allTutorials_)
        if (state->id == id) return state;
    return nullptr;
}

TutorialState* TutorialManager::Find(std::string_view stateClass) const {
    for (TutorialState* state : allTutorials_)
        if (state->Type().Name() == stateClass) return state;
    return nullptr;
}

bool TutorialManager::IsFirstTutorialState(int id) const {
    return std::ranges::none_of(allTutorials_, [&](const auto& state) { return state->id < id; });
}

bool TutorialManager::IsCompleted() const {
    return GetStateDone(TutorialStates::OpenTimedBagsTutorial);
}

bool TutorialManager::IsInTutorial() const {
    return *TUTORIAL && tutorialStarted_ &&
           std::ranges::any_of(allTutorials_, [](const auto& state) { return !state->done; });
}

bool TutorialManager::IsInHardTutorial() const {
    return tutorialStarted_ && Current() && std::ranges::count(hardTutorialsIds, Current()->id) > 0;
}

bool TutorialManager::IsInFirstTutorialBotMatch() const {
    return IsInState(TutorialStates::MatchWithBotShootingRace) || IsInState(TutorialStates::MatchWithBotFreeKicks);
}

bool TutorialManager::IsInState(int id) const {
    return Current() && Current()->id == id;
}

bool TutorialManager::IsInState(std::string_view stateClass) const {
    return Current() && Current()->Type().Name() == stateClass;
}

bool TutorialManager::IsInStep(int step) const {
    return Current() && tutorialStep_ == step;
}

bool TutorialManager::GetStateDone(int id) const {
    return !*TUTORIAL || (Find(id) && Find(id)->done);
}

bool TutorialManager::GetStateDone(std::string_view stateClass) const {
    if (!*TUTORIAL) return true;
    const TutorialState* state = Find(stateClass);
    return state && state->done;
}

int TutorialManager::GetTutorialStateId() const {
    return Current() ? Current()->id : -1;
}

int TutorialManager::GetTutorialStep() const {
    return Current() ? tutorialStep_ : -1;
}

std::string TutorialManager::GetTutorialStateType() const {
    return Current() ? std::string(Current()->Type().Name()) : std::string();
}

// --- States and steps

void TutorialManager::SessionStart(int tutorialStateId, const std::vector<int>& completedStates) {
    if (!*TUTORIAL) return;
    Interrupt();
    for (TutorialState* state : allTutorials_) state->done = std::ranges::count(completedStates, state->id) > 0;
    tutorialStarted_ = true;
    animateItems_ = false;
    TutorialState* first = Find(tutorialStateId);
    tutorialStarted_ = first && IsInTutorial();
    if (!tutorialStarted_) return;
    ForLiveItems(&ITutorialAffectedItem::OnTutorialSessionStart);
    StateEnter(*first);
}

bool TutorialManager::GoToState(int stateId) {
    TutorialState* state = *TUTORIAL ? Find(stateId) : nullptr;
    if (state) StateEnter(*state);
    return state != nullptr;
}

bool TutorialManager::GoToState(std::string_view stateClass) {
    const TutorialState* state = Find(stateClass);
    return state && GoToState(state->id);
}

bool TutorialManager::GoToNextState() {
    if (Current() && GoToState(Current()->id + 1)) return true;
    EndTutorials();
    return false;
}

void TutorialManager::StateEnter(TutorialState& state) {
    if (TutorialState* running = exitedGracefully_ ? nullptr : Current()) {
        running->OnInterrupt();
        running->Owner().SetActive(false);
    }
    tutorialState_ = &state;
    state.Owner().SetActive(true);
    tutorialStep_ = -1;
    if (IsFirstTutorialState(state.id)) MetrixEvents::TrackTutorialStart();
    exitedGracefully_ = false;
    if (state.saveStateOnServer) SynchServer(state.id);
    state.OnEnter();

    if (Current() != &state) return;  // OnEnter has left this state already
    if (!state.autoStepWhenEntered) UpdateAffectedItems();
    animateItems_ = true;
    if (state.autoStepWhenEntered) Step();
}

void TutorialManager::Step() {
    TutorialState* state = Current();
    if (!state) return;
    if (tutorialStep_ + 1 >= state->steps) return StateExit();
    state->OnStep(++tutorialStep_);
    UpdateAffectedItems();
}

// The state's OnExit may enter another one.
void TutorialManager::StateExit() {
    TutorialState& state = *tutorialState_;
    exitedGracefully_ = state.done = true;
    state.OnExit();
    state.Owner().SetActive(false);
    if (state.autoNextStateWhenExited) GoToNextState();
}

void TutorialManager::DropState() {
    if (TutorialState* state = std::exchange(tutorialState_, nullptr)) state->Owner().SetActive(false);
    tutorialStep_ = 0;
}

void TutorialManager::Interrupt() {
    if (!Current()) return;
    tutorialState_->OnInterrupt();
    DropState();
    exitedGracefully_ = false;
    EndAllUIAnimations();
}

void TutorialManager::OnConnectionLost(bool /*requested*/) {
    Interrupt();
}

// --- The end

void TutorialManager::Finish() {
    ForLiveItems(&ITutorialAffectedItem::OnTutorialsEnded);
    int lastId = 0;
    for (TutorialState* state : allTutorials_) {
        state->done = true;
        lastId = std::max(lastId, state->id);
    }
    tutorialStarted_ = false;
    SynchServer(lastId + 1);
    EndAllUIAnimations();
    animateItems_ = true;
}

void TutorialManager::EndTutorials() {
    if (!*TUTORIAL) return;
    DropState();
    Finish();
    if (VazizoAdjust* attribution = VazizoAdjust::Instance()) attribution->OnTutorialCompleted();
    MetrixEvents::TrackTutorialComplete();
    if (UIRoot* root = UIRoot::Instance()) root->ShowChangeNamePanelIfNeededOnMainMenu();
    PersistProgressAfterTutorials();
}

void TutorialManager::SkipTutorials() {
    if (!*TUTORIAL) return;
    Interrupt();
    Finish();
    PersistProgressAfterTutorials();
}

// --- The server

void TutorialManager::SynchServer(int actualStateId) {
    ServerConnection* connection = ServerConnection::Instance();
    if (!*TUTORIAL || !IsCompleted() || !connection) return;
    std::vector<int> doneIds;
    for (const TutorialState* state : allTutorials_)
        if (state->done) doneIds.push_back(state->id);
    connection->SendTutorialShown(actualStateId, doneIds);
}

void TutorialManager::ResetTutorialOnServer() {
    if (ServerConnection* connection = *TUTORIAL ? ServerConnection::Instance() : nullptr)
        connection->SendTutorialShown(0, {});
}

void TutorialManager::PersistProgressAfterTutorials() {
    if (OfflineBackendService* backend = OfflineBackendService::Instance())
        backend->SaveState("tutorials-complete", true);
}
