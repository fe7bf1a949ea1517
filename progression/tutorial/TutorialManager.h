#pragma once
// Leads new players through the game, state by state and step by step (README.md). Sources by theme: _Items, _Overlay,
// _TimedBags, _FreeKicks.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"
#include "net/IConnectionStateListener.h"

namespace engine {
class Animator;
class CanvasGroup;
}  // namespace engine
class ITutorialAffectedItem;
class TimedBag;
class TutorialItem;
class TutorialState;
class TutorialUITexts;

// The classes of the states, in the order in which a new player meets them.
namespace TutorialStates {
inline constexpr std::string_view ShootingRaceTutorial = "ShootingRaceTutorial";
inline constexpr std::string_view MatchWithBotShootingRace = "MatchWithBotShootingRace";
inline constexpr std::string_view FreeKicksUnlocked = "FreeKicksUnlocked";
inline constexpr std::string_view FreeKicksTutorialMain = "FreeKicksTutorialMain";
inline constexpr std::string_view GoalkeepingTutorial = "GoalkeepingTutorial";
inline constexpr std::string_view MatchWithBotFreeKicks = "MatchWithBotFreeKicks";
inline constexpr std::string_view BeforeTimedBagsTutorial = "BeforeTimedBagsTutorial";
inline constexpr std::string_view TimedBagsTutorial = "TimedBagsTutorial";
inline constexpr std::string_view OpenTimedBagsTutorial = "OpenTimedBagsTutorial";
}  // namespace TutorialStates

class TutorialManager : public Manager<TutorialManager>, public IConnectionStateListener {
public:
    static inline engine::PerRun<bool> TUTORIAL{true};  // false: all states count as done, and none runs

    static constexpr int TimedBagsTutorialStateId = 5;
    static constexpr int FreeKicksButtonTutorialGroupId = 1;
    static constexpr int TimedBagSlotTutorialGroupId = 10;
    static constexpr int TutorialBagId = 3100;
    static constexpr float FreeKicksUnlockPopupLeadNormalizedTime = 0.88f;

    // Set by the scene.
    std::vector<int> hardTutorialsIds;                 // states that the player cannot leave by himself
    engine::Ref<engine::SceneObject> tutorialUIItems;  // the overlay
    engine::Ref<engine::Animator> tutorialUIAnimations;
    engine::Ref<TutorialUITexts> uiTexts;
    float uiAlphaChangeSpeed = 4;  // per second of game time

    // ==== States and steps
    void SessionStart(int tutorialStateId, const std::vector<int>& completedStates);
    bool GoToState(int stateId);  // false when there is no such state
    bool GoToState(std::string_view stateClass);
    bool GoToNextState();
    void Step();
    void EndTutorials();
    void SkipTutorials();
    void SynchServer(int actualStateId);  // sends nothing before the tutorial is complete
    void ResetTutorialOnServer();
    void PersistProgressAfterTutorials();
    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool requested) override;  // interrupts the current state

    // ==== The current state. A state that is done stays the current one until another is entered.
    bool IsCompleted() const;
    bool IsInTutorial() const;
    bool IsInHardTutorial() const;
    bool IsInFirstTutorialBotMatch() const;
    bool IsInState(int id) const;
    bool IsInState(std::string_view stateClass) const;
    bool IsInStep(int step) const;
    bool GetStateDone(int id) const;
    bool GetStateDone(std::string_view stateClass) const;
    int GetTutorialStateId() const;  // -1 without a current state
    int GetTutorialStep() const;
    std::string GetTutorialStateType() const;  // its class, or empty

    // ==== Buttons that it locks
    void Subscribe(ITutorialAffectedItem* item);
    void Unsubscribe(ITutorialAffectedItem* item);
    bool IsUsable(const ITutorialAffectedItem* item);
    bool IsLockedVisible(const ITutorialAffectedItem* item);
    TutorialItem* FindTutorialItem(int groupId) const;
    void AnimateItems(bool animate) { animateItems_ = animate; }
    bool CanAnimateItems() const { return animateItems_; }

    // ==== The hand and the text over the menus
    void StartUIAnimation(const std::string& name, float alpha, float normalizedTime);
    void FadeIntoUIAnimation(const std::string& name);
    void FadeOutAllUIAnimations();
    void EndAllUIAnimations();
    void ShowTutorialText(const std::string& text);
    void HideTutorialText();
    void ResetTutorialHandAnchoredPosition();

    // ==== The first timed bag
    static bool IsTutorialBag(const TimedBag* bag);
    bool IsTimedBagTutorialBlockingMainMenu() const;
    bool IsTimedBagSlotInteractionAllowed() const;
    bool ShouldBlockTutorialBagCooldownClick(const TimedBag* bag) const;
    void EnsureTimedBagFlowOnMainMenu();
    void EnsureOpenTimedBagTutorialAfterUnlock();
    void OnTimedBagBecameReady();
    void CompleteOpenTimedBagTutorialFlow();
    void RestoreMainMenuAfterTimedBagReward();

    // ==== Unlocking the free kicks
    void ResetFreeKicksUnlockFlow();
    void BeginFreeKicksButtonUnlockAnimation();
    bool IsFreeKicksButtonUnlockSequenceComplete();
    void MarkFreeKicksUnlockAnimationComplete();
    void AdvanceFreeKicksUnlockToPopupStep();
    bool IsFreeKicksNavBarTutorialActive() const;
    bool IsFreeKicksUnlockPopupTutorialActive() const;
    void ShowNavBarHomeTutorial();
    void ShowUnlockPopupPlayTutorial();
    void CompleteFreeKicksUnlockPopupTutorialStep();

    void OnCreate() override;
    void OnFrame() override { FadeOverlay(); }
    void OnEnd() override;

private:
    // TutorialManager.cpp
    void Initialize();
    TutorialState* Current() const;  // none while the tutorial is switched off
    TutorialState* Find(int id) const;
    TutorialState* Find(std::string_view stateClass) const;
    bool IsFirstTutorialState(int id) const;
    void StateEnter(TutorialState& state);
    void StateExit();
    void Interrupt();
    void DropState();  // without calling its OnInterrupt
    void Finish();

    // TutorialManager_Items.cpp
    void ForLiveItems(const std::function<void(ITutorialAffectedItem&)>& action);  // the newest first
    void UpdateAffectedItems();
    bool ShouldKeepTimedBagSlotClickable(int groupId) const;
    bool ShouldUnlockFreeKicksButton(int groupId) const;
    static void OpenBagSlotsToTouches();

    // TutorialManager_Overlay.cpp
    void FadeOverlay();
    void LetOverlayTakeTouches(bool takes);
    bool ShouldBlockTutorialOverlayRaycasts(std::string_view name) const;
    void ApplyTutorialUIItemsScaleForAnimation(std::string_view name);

    // TutorialManager_TimedBags.cpp
    static void WakeMainPage();
    static void RestoreMainMenuInputs();

    bool initialized_ = false;
    bool tutorialStarted_ = false;
    std::vector<engine::Ref<TutorialState>> allTutorials_;  // in the scene's order, one for each id
    engine::Ref<TutorialState> tutorialState_;
    int tutorialStep_ = 0;  // -1 before a state's first
    bool exitedGracefully_ = false;

    std::vector<ITutorialAffectedItem*> allAffectedItems_;
    bool animateItems_ = true;
    bool freeKicksUnlockAnimationBegun_ = false, freeKicksUnlockAnimationComplete_ = false;

    engine::Ref<engine::CanvasGroup> uiCanvasGroup_;
    float desiredUiAlpha_ = 0;
    std::string pendingUIAnimation_;  // starts when the overlay has faded out
};
