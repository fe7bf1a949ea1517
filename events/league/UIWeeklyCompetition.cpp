#include "events/league/UIWeeklyCompetition.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/Show.h"

DESCRIBE(UIWeeklyCompetition) {
    FIELDS(tfLabel, tfTimer, button, labelDisabledPos);
    METHODS(Setup, Signal_OnRelease);
    type.Method("SyncLanguageLayout", &Self::Setup);
}

void UIWeeklyCompetition::OnCreate() {
    isOn_ = true;
    labelPos_ = tfLabel->Owner().LocalPosition();
}

void UIWeeklyCompetition::Setup() {
    tfLabel->SetText(Translate("ranking_btn_label"));
    competitionEnded_ = false;
    updateTimer_ = -1;
}

void UIWeeklyCompetition::OnFrame() {
    if (ServerConnection::Instance()->CurrentState() == ClientState::Connecting) return;
    if (const bool isAvailable = menus::IsOnline(); isAvailable != isOn_) SetOn(isAvailable);
    if (isOn_ && TimeManager::time() - updateTimer_ > 1) ShowTimeLeft();
}

void UIWeeklyCompetition::SetOn(bool on) {
    isOn_ = button->interactable = on;
    tfLabel->Owner().SetLocalPosition(on ? labelPos_ : labelDisabledPos);
    Show(tfTimer, on);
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
