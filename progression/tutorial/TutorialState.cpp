#include "progression/tutorial/TutorialState.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "engine/scene/Type.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE_RECORD(TutorialState::LockedAffectedItems) {
    FIELDS(itemId, dontShowLockedGfx);
}

DESCRIBE(TutorialState) {
    FIELDS(id, saveStateOnServer, steps, autoStepWhenEntered, autoNextStateWhenExited, done, lockedAffectedItemsGroups);
}

const TutorialState::LockedAffectedItems* TutorialState::LockOf(int groupId) const {
    const auto found = std::ranges::find(lockedAffectedItemsGroups, groupId, &LockedAffectedItems::itemId);
    return found == lockedAffectedItemsGroups.end() ? nullptr : &*found;
}

TutorialManager& TutorialState::Tutorial() {
    return *TutorialManager::Get();
}

void TutorialState::ReportDone() {
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnTutorialStateDone();
}
