// The buttons and widgets that the current state locks.
#include <algorithm>
#include <ranges>

#include "economy/timedbags/TimedBagManager.h"
#include "economy/timedbags/UITimedBagsBar.h"
#include "progression/tutorial/items/TutorialItem.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/TutorialState.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/UIRoot.h"

void TutorialManager::Subscribe(ITutorialAffectedItem* item) {
    if (!*TUTORIAL) return;
    Initialize();
    if (std::ranges::count(allAffectedItems_, item) == 0) allAffectedItems_.push_back(item);
}

void TutorialManager::Unsubscribe(ITutorialAffectedItem* item) {
    std::erase(allAffectedItems_, item);
}

void TutorialManager::ForLiveItems(const std::function<void(ITutorialAffectedItem&)>& action) {
    std::erase_if(allAffectedItems_, [](const ITutorialAffectedItem* item) { return !item->IsAlive(); });
    const std::vector<ITutorialAffectedItem*> items = allAffectedItems_;
    for (ITutorialAffectedItem* item : items | std::views::reverse)
        if (item->IsAlive()) action(*item);
}

TutorialItem* TutorialManager::FindTutorialItem(int groupId) const {
    for (ITutorialAffectedItem* item : allAffectedItems_ | std::views::reverse)
        if (auto* found = dynamic_cast<TutorialItem*>(item); found && found->IsAlive() && found->groupId == groupId)
            return found;
    return nullptr;
}

bool TutorialManager::IsUsable(const ITutorialAffectedItem* item) {
    const int group = item->GetGroupId();
    return !Current() || ShouldKeepTimedBagSlotClickable(group) || !Current()->LockOf(group);
}

bool TutorialManager::IsLockedVisible(const ITutorialAffectedItem* item) {
    const auto* lock = Current() ? Current()->LockOf(item->GetGroupId()) : nullptr;
    return lock && !lock->dontShowLockedGfx;
}

bool TutorialManager::ShouldKeepTimedBagSlotClickable(int groupId) const {
    if (groupId != TimedBagSlotTutorialGroupId || IsCompleted()) return false;
    const TimedBagManager* bags = TimedBagManager::Get();
    return bags && *TimedBagManager::AreTimedBagsEnabled && bags->FullSlotsNumber() > 0;
}

bool TutorialManager::ShouldUnlockFreeKicksButton(int groupId) const {
    return groupId == FreeKicksButtonTutorialGroupId && freeKicksUnlockAnimationComplete_ &&
           IsInState(TutorialStates::FreeKicksUnlocked) && tutorialStep_ >= 0;
}

void TutorialManager::UpdateAffectedItems() {
    const bool isSpringingOpen = Current() && freeKicksUnlockAnimationBegun_ && !freeKicksUnlockAnimationComplete_;
    ForLiveItems([&](ITutorialAffectedItem& item) {
        const int group = item.GetGroupId();
        if (group == FreeKicksButtonTutorialGroupId && isSpringingOpen) return;
        const bool usable = IsUsable(&item) || ShouldUnlockFreeKicksButton(group);
        item.OnTutorialStateChanged(!usable && IsLockedVisible(&item), usable, GetTutorialStateId(), GetTutorialStep());
    });
    if (Current() && IsTimedBagSlotInteractionAllowed()) OpenBagSlotsToTouches();
}

void TutorialManager::OpenBagSlotsToTouches() {
    const UIMainPage* page = UIRoot::Instance() ? UIRoot::Instance()->MainPage.Get() : nullptr;
    if (page && page->timedBagsBar) page->timedBagsBar->EnsureBagSlotsReceiveRaycasts();
}
