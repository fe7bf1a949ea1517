#include "events/league/UIWclBadge.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/league/UIWCBufferRewardPage.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

DESCRIBE(UIWclBadge, UISpecialEventBadgeBase) {
    FIELDS(ticketsContainer, ticketsCount, ticketImg, cupImg, maskImage);
}

// --- Showing

void UIWclBadge::OnShow() {
    UISpecialEventBadgeBase::OnShow();
    if (activeEvent) {
        activeEvent->OnEventEnd.Remove(this);
        activeEvent->OnEventEnd.Add(this, &UIWclBadge::OnEventEnd);
    }
    if (!hasActiveEvent && league::EndedEvent()) ShowEnded();
    SetupExtraData();
    SetupTicket();
    Show(logo, false);
}

void UIWclBadge::SetupExtraData() {
    const bool wasReady = IsReadyToShow();
    extraDataSO_ = league::ExtraDataFor(this, league::ShownPackage(), league::Load::Download);
    if (extraDataSO_) {
        ShowExtraData();
        if (!wasReady) ShowIfReady();
    } else {
        anim->Play("hidden");
        anim->Advance(0);
    }
}

void UIWclBadge::ShowExtraData() const {
    cupImg->SetSprite(extraDataSO_->cupSprite);
    maskImage->SetSprite(extraDataSO_->logoMask ? extraDataSO_->logoMask : extraDataSO_->cupSprite);
    ticketImg->SetSprite(extraDataSO_->ticket);
}

void UIWclBadge::ShowIfReady() {
    if (IsReadyToShow()) SetupUi(true);
}

void UIWclBadge::OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) {
    if (packageName != league::ShownPackage()) return;
    extraDataSO_ = std::move(data);
    ShowExtraData();
    league::StopListening(this);
    ShowIfReady();
}

void UIWclBadge::OnEventRamDataLoaded(int, std::shared_ptr<SpecialEventDataSO> record) {
    so = std::move(record);
    ShowIfReady();
}

void UIWclBadge::OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) {
    soCup = std::move(record);
    ShowIfReady();
}

// Before its start only the final phase shows tickets: they were won in the group phase.
void UIWclBadge::SetupTicket() {
    const int tickets = WclManager::Get()->GetTicketsQuantity();
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    const bool isFinal = active && active->thisEvent && active->thisEvent->customEventTag == league::kFinalPhase;
    const bool areUseless = active && ((active->IsInComingSoonState() && !isFinal) || active->IsInUIEndedState());
    ShowNumber(ticketsCount, tickets);
    Show(ticketsContainer, tickets > 0 && !areUseless);
}

void UIWclBadge::OnEventUpdate() {
    UISpecialEventBadgeBase::OnEventUpdate();
    SetupTicket();
}

void UIWclBadge::OnEventEnd() {
    if (!visibleEvent) return;
    *UIWCEndRewardPage::SendServerRequest = true;
    ShowEnded();
}

// --- The tap

void UIWclBadge::Signal_OnEventTap(bool force) {
    if (!Press(force ? Gate::None : Gate::Inputs)) return;
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    if (!active) {
        league::GoToEndRewardPage(false);
        return;
    }
    if (activeEvent != active) OnShow();
    if (activeEvent && activeEvent->thisEvent) OpenActiveEvent();
}

void UIWclBadge::OpenActiveEvent() {
    const CustomViewManager& views = *CustomViewManager::Get();
    const std::string& tag = activeEvent->thisEvent->customEventTag;
    const bool isOn = activeEvent->IsInOngoingState(true);
    if (isOn && activeEvent->isPlaying) {
        if (const std::string page = views.GetSpecialEventProgressPageName(tag); !page.empty())
            UIManager::Get()->GoToPage(page);
    } else if (isOn && !activeEvent->IsWonForGood()) {
        OpenEntry();
    } else if (activeEvent->IsInUIEndedState()) {
        OpenBufferPage();
    } else if (activeEvent->IsWonForGood()) {
        UIRoot::Instance()->ShowCupPresentation(static_cast<int>(SpecialEventCup::Gold), activeEvent->thisEventId, so);
    } else if (activeEvent->IsInComingSoonState()) {
        const league::Description ended = league::EndedEvent();
        if (ended && ended->id != activeEvent->thisEventId)
            league::GoToEndRewardPage(false);
        else if (const std::string popup = views.GetSpecialEventStartPopupName(tag); !popup.empty())
            UIManager::Get()->PushPopup(popup);
    }
}

void UIWclBadge::OpenBufferPage() const {
    const league::Description& event = activeEvent->thisEvent;
    UIManager& screens = *UIManager::Get();
    UIPage* page =
        screens.GetPage(CustomViewManager::Get()->GetSpecialEventBufferRewardPageName(event->customEventTag));
    if (!page) return;
    if (auto* buffer = page->Get<UIWCBufferRewardPage>()) buffer->SetVisibleEvent(event);
    screens.GoToPage(page);
}
