// The results of a match in a special event: how far the player has come, and whether he may go on.
#include "app/GameManager.h"
#include "engine/animation/Animator.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/UISpecialEventProgressPanelVip.h"
#include "net/ServerConnection.h"
#include "screens/match/MatchFacts.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/match/UIMatchCard.h"
#include "screens/match/UIMatchHeader.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"

void UIRewardPage::SetupEventProgress() {
    if (auto* events = SpecialEventsManager::Get()) events->OnVipPassBought.Add(this, &UIRewardPage::OnVipPassBought);
    eventJustLost_ = specialEventIsPlayable_ = false;
    specialEventProgress_ = MatchFacts::CreateEventProgress(*progressPanelContainer);
    if (specialEventProgress_) {
        specialEventProgress_->Setup(true, true);
        specialEventProgress_->ToggleParticle(false);
    }
    PlayEventAnimations("disabled", "SPProgress@Disabled");
}

void UIRewardPage::SetupEventFlags() {
    const auto event = MatchFacts::Event();
    shouldShowSpecial_ = specialEventProgress_ && (event->wasPlayingInLastSession || event->isPlaying) &&
                         !*GameManager::isInCareerMode && !*GameManager::wasInCareerModeBefore &&
                         !MatchFacts::IsChallenge();
    specialShown_ = extraLifeInTournament_ = extraLifeInTournamentPopupShown_ = false;
}

void UIRewardPage::PlayEventAnimations(const char* container, const char* panel) {
    progressPanelContainer->Get<engine::Animator>()->Play(container);
    Show(playerCard->Owner().Parent(), std::string_view(container) == "disabled");  // else the event's panel is there
    if (specialEventProgress_) specialEventProgress_->PlayAnimation(panel);
}

void UIRewardPage::PresentEventProgress() {
    const auto event = MatchFacts::Event();
    if (!event) {  // it has gone meanwhile
        specialShown_ = true;
        return ShowBackBtn();
    }
    const auto& before = event->previousProgress;
    const auto stage = before ? event->thisEvent->GetStageById(before->currentStageId) : nullptr;
    // Only a prize that the server has announced is handed out.
    const bool isTold = stage && before->currentStageId != event->currentProgress.currentStageId &&
                        (event->lastCupReward || event->IsEndless());
    const bool hadPrize = won_ && isTold && event->StageHasAnyPrize(stage->stagePosition, true);
    eventJustLost_ = false;
    specialEventProgress_->Owner().SetActive(true);
    specialEventProgress_->AnimateProgressToState(event->currentProgress, 1);
    specialEventProgress_->ToggleParticle(true);

    specialEventIsPlayable_ = true;
    if (event->IsInUIEndedState())
        ShowEventEnded();
    else if (hadPrize || event->IsCompleted())
        PlayEventAnimations("no_next", "SPProgress@Show");
    else if (event->isPlaying || event->currentProgress.lifesRemaining != 0)
        PlayEventAnimations("normal", "SPProgress@Show");
    else
        PresentEventLost();

    if (hadPrize) return;  // the event's own reward takes over, and shows the way back
    specialShown_ = true;
    ShowBackBtn();
}

void UIRewardPage::PresentEventLost() {
    const auto event = MatchFacts::Event();
    eventJustLost_ = true;
    if (auto* vip = specialEventProgress_->Get<UISpecialEventProgressPanelVip>()) vip->AnimateVipBt();
    const bool offersVip = SpecialEventsManager::Get()->SpecialEventCanBeVip(event->thisEventId);
    specialEventProgress_->lostText->SetLocalizationId(
        offersVip ? "special_event_lost_all_lifes_vip" : "special_event_lost_all_lifes", "$",
        std::to_string(event->thisEvent->numberOfLifes), false);
    ShowEventFinished();

    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    if (!event->CanRefillLife || event->IsInLastChanceState() || !videos || !videos->ShouldShowVideoButtonForCupEvent())
        return;
    extraLifeInTournament_ = true;
    extraLifeInTournamentPopupShown_ = false;
    UIManager::Get()->PushPopup("ExtraLifePopup");
}

void UIRewardPage::UpdateEventEnd() {
    const auto event = shouldShowSpecial_ && specialShown_ && specialEventIsPlayable_ ? MatchFacts::Event() : nullptr;
    if (event && !event->IsInOngoingState(true) && event->IsInUIEndedState()) ShowEventEnded();
}

void UIRewardPage::ShowEventEnded() {
    specialEventProgress_->lostText->SetLocalizationId("world_cup_notice_ended", true, true);
    ShowEventFinished();
}

void UIRewardPage::ShowEventFinished() {
    specialEventProgress_->lostText->SetColor(specialEventProgress_->currentProgressText->GetColor());
    PlayEventAnimations("finished", "SPProgress@Text");
    specialEventIsPlayable_ = false;
}

// --- One more life, for a video or with the VIP pass

void UIRewardPage::ExtraLifeRewardSuccess() {
    ServerConnection::Instance()->SpecialEventStatusRequest();
    if (const auto event = MatchFacts::Event()) event->OnEventStateUpdated.Add(this, &UIRewardPage::ActiveEventUpdate);
}

void UIRewardPage::OnVipPassBought() {
    if (eventJustLost_) ExtraLifeRewardSuccess();
    UIBackgroundController::Instance()->TriggerVipTournamentAnimation();
    if (auto* vip = specialEventProgress_ ? specialEventProgress_->Get<UISpecialEventProgressPanelVip>() : nullptr)
        vip->TriggerVipAnimation();
}

void UIRewardPage::ActiveEventUpdate() {
    const auto event = MatchFacts::Event();
    if (!event) return;
    event->OnEventStateUpdated.Remove(this);
    if (!specialEventProgress_) return;
    PlayEventAnimations("show_video_success", "SPProgress@VideoSuccess");
    if (!SpecialEventsManager::Get()->HasVipPass(event->thisEventId)) specialEventProgress_->RemoveLastLife();
    specialEventIsPlayable_ = true;
}

// --- The effect in the header

void UIRewardPage::ForceClose() {
    header->HideEventParticles();
}

void UIRewardPage::OnPopupOpened() {
    header->PauseEventParticles();
}

void UIRewardPage::OnPopupClosed() {
    header->ResumeEventParticles();
}
