#include "screens/match/MatchFacts.h"

#include "app/GameManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "events/ActiveEventState.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventsManager.h"
#include "match/GameplayManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/shell/UIBackgroundController.h"

namespace MatchFacts {

StateData& State() {
    return GameplayManager::Get()->GetStateData();
}

CareerStageData* Stage() {
    return *GameManager::isInCareerMode ? GameManager::Instance()->CurrentCareerStageData.get() : nullptr;
}

std::shared_ptr<ActiveEventState> Event() {
    const SpecialEventsManager* events = *GameManager::isInSpecialEventMode ? SpecialEventsManager::Get() : nullptr;
    return events && events->HasActiveEvent() ? events->GetActiveEvent(false) : nullptr;
}

bool IsChallenge() {
    return GameManager::IsFriendChallenge();
}

int Fee(const TierData& tier) {
    return Stage() ? Stage()->entryFee() : tier.entryFee;
}

int Prize(const TierData& tier) {
    return Stage() ? Stage()->winPrize() : tier.GetTierPrizeWithTaxes();
}

const char* TitleKey(const TierData& tier) {
    return tier.gameplayType == GameplayTypes::TargetRace ? "menu_shooting_race" : "menu_free_kicks";
}

std::string WindText(float speed) {
    const int tenths = engine::RoundToInt(std::abs(speed) * 10);
    return engine::Str(tenths / 10, ".", tenths % 10);
}

UISpecialEventProgressPanel* CreateEventProgress(engine::SceneObject& container) {
    const auto event = Event();
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (event && events->HasVipPass(event->thisEventId))
        UIBackgroundController::Instance()->SetVipTournamentMaterial();
    else
        UIBackgroundController::Instance()->SetStandardMaterial();

    return event ? UISpecialEventProgressPanel::CreateIn(container) : nullptr;
}

bool IsTutorialDone(std::string_view state) {
    const TutorialManager* tutorial = TutorialManager::Get();
    return !tutorial || tutorial->GetStateDone(state);
}

bool IsInTutorial(std::string_view state) {
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && tutorial->IsInState(state);
}

}  // namespace MatchFacts
