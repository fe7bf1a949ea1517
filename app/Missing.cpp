// What profile and keepers ask of features whose own sources are still to come: until those are linked, which then win,
// there is nothing of the kind. This file goes when nothing is missing any more.
#include "analytics/VazizoAnalyticsEvents.h"
#include "career/Career3DManager.h"
#include "economy/UIOpenBagPage.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"
#include "progression/Achievement.h"
#include "progression/AchievementsManager.h"
#include "progression/TutorialManager.h"

#define MISSING [[gnu::weak]]

MISSING void UIOpenBagPage::SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>&) {}

MISSING Career3DManager* Career3DManager::Instance() {
    return nullptr;
}
MISSING void Career3DManager::RefreshCareerStadiumVisuals() {}

MISSING void SpecialEventsManager::SetOwnedCupsAsDownlodable() {}
MISSING std::shared_ptr<const SpecialEventExtraDataSO> SpecialEventsManager::GetShownEventExtraData() const {
    return {};
}

MISSING void ClientTriggersManager::Trigger(ClientTriggerEventType, bool, const std::vector<TypedParameter>&) {}

MISSING void ServerConnection::GetUserInfo() {}
MISSING void ServerConnection::ChangeLocaleRequest() {}
MISSING void ServerConnection::SendGoalkeeperOutcome(bool, const engine::Vector3&, float, int, int, engine::Vector2,
                                                     float, bool, bool, StateData&) {}
MISSING void ServerConnection::RequestImage(const std::string& url, int,
                                            std::function<void(std::shared_ptr<engine::Texture>, const std::string&)>,
                                            std::function<void(const std::string&)> failedCallback) {
    failedCallback(url);
}

MISSING AchievementsManager::Achievements AchievementsManager::GetLatestAchievements() const {
    return {};
}

MISSING bool TutorialManager::IsInHardTutorial() const {
    return false;
}

MISSING void VazizoAnalyticsEvents::OnKicksTooEarly() {}
MISSING void VazizoAnalyticsEvents::OnKicksTooLate() {}
MISSING void VazizoAnalyticsEvents::OnKicksTooHigh() {}
MISSING void VazizoAnalyticsEvents::OnKicksTooLow() {}
MISSING void VazizoAnalyticsEvents::OnKicksWrongDirection() {}
