#pragma once
// Leads new players through the game, state by state and step by step.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"

class ITutorialAffectedItem;
class TimedBag;
class TutorialItem;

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

class TutorialManager : public Manager<TutorialManager> {
public:
    static inline engine::PerRun<bool> TUTORIAL{true};  // off: everything is done, and nothing runs

    static constexpr int TimedBagsTutorialStateId = 5;
    static constexpr int FreeKicksButtonTutorialGroupId = 1;
    static constexpr int TimedBagSlotTutorialGroupId = 10;
    static constexpr int TutorialBagId = 3100;
    static constexpr float FreeKicksUnlockPopupLeadNormalizedTime = 0.88f;

    // ==== Moving on
    void SessionStart(int tutorialStateId, const std::vector<int>& completedStates);
    bool GoToState(int stateId);  // false when there is no such state
    bool GoToState(std::string_view stateClass);
    bool GoToNextState();
    void Step();
    void EndTutorials();
    void SkipTutorials();
    void SynchServer(int actualStateId);
    void ResetTutorialOnServer();
    void PersistProgressAfterTutorials();
    void OnConnectionLost(bool requested);  // interrupts the current state

    // ==== Where the player is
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
    void AnimateItems(bool animate);
    bool CanAnimateItems() const;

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
};
