#include "events/league/UIWeeklyCompetition.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "social/leaderboards/LeaderboardRules.h"
#include "ui/Show.h"

DESCRIBE(UIWeeklyCompetition) {
    FIELDS(tfLabel, tfTimer, button, labelDisabledPos);
    METHODS(Setup, Signal_OnRelease);
    type.Method("SyncLanguageLayout", &Self::Setup);
}

void UIWeeklyCompetition::OnCreate() {
    labelPos_ = tfLabel->Owner().LocalPosition();
    SetOn(true);
}

void UIWeeklyCompetition::Setup() {
    tfLabel->SetText(Translate("ranking_btn_label"));
    competitionEnded_ = false;
    updateTimer_ = -1;
}

void UIWeeklyCompetition::OnFrame() {
    if (ServerConnection::Instance()->CurrentState() == ClientState::Connecting) return;
    const bool isAvailable = menus::IsOnline(), countsDown = isAvailable && leaderboards::WeeksAreSettled();
    if (isAvailable != isOn_ || countsDown != tfTimer->Owner().IsActiveSelf()) SetOn(isAvailable);
    if (countsDown && TimeManager::time() - updateTimer_ > 1) ShowTimeLeft();
}

void UIWeeklyCompetition::SetOn(bool on) {
    isOn_ = button->interactable = on;
    const bool countsDown = on && leaderboards::WeeksAreSettled();
    tfLabel->Owner().SetLocalPosition(countsDown ? labelPos_ : labelDisabledPos);
    Show(tfTimer, countsDown);
}

void UIWeeklyCompetition::ShowTimeLeft() {
    updateTimer_ = TimeManager::time();
    const int seconds = engine::ToInt(GameManager::Instance()->TimeToNextCompetition());
    const bool hadEnded = std::exchange(competitionEnded_, seconds < 0);
    if (!competitionEnded_)
        tfTimer->SetText(GameManager::GetTimeString(seconds));
    else if (!hadEnded)
        tfTimer->SetText(Translate("ranking_btn_competition_ended"));
}
