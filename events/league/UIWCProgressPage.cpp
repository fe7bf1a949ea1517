#include "events/league/UIWCProgressPage.h"

#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/UserPlayerPrefsHandler.h"
#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/league/UIWCprogressInfo.h"
#include "events/league/WclCountryRankPanel.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "protocol/leaderboard_country_entry.h"
#include "protocol/leaderboard_entry.h"
#include "social/friends/AvatarAddress.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

DESCRIBE(UIWCProgressPage, UISpecialEventProgressPage) {
    FIELDS(stageTf, bannerImage, userAvatar, userFlag, loadingAvatar, footerBarTicketsGO, footerBarTicketsImage,
           footerBarTicketsCount, pointCount, rankPanel, progressInfoAutoPopupPrefab);
    METHODS(Signal_OnBackRelease, Signal_OnUserClick, Signal_OnAutoInfoPopupClose, FitTrack);
}

// --- Showing

void UIWCProgressPage::OnCreate() {
    WclManager::Get()->OnUserScoredPoints.Add(this, &UIWCProgressPage::OnUserScoredPoints);
}

void UIWCProgressPage::Signal_OnShow() {
    UIRoot::SetInputsEnabled(true);
    ResetData();
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (front && front->Owner().Name() == "SpecialEventEnterPopup") UIManager::Get()->PopPopup();
    if (!SpecialEventsManager::Get()->ActiveDescription()) return;
    TakeActiveEvent();

    const bool animate = std::exchange(*AnimateEntrance, true);
    anim->Play(animate ? "Starting" : "Idle", 0, 0);
    if (animate) GameAudioManager::Instance()->PlaySoundDelayed("menu_big_panel_close", 0.2f);
    Show(UIBackgroundController::Instance()->logoCanvasGroup, false);

    events::ShowKey(eventName, activeEvent->thisEvent->nameId);
    events::ShowKey(chooseLabel, "special_event_choose_next_match");
    events::ShowTimeLeft(*activeEvent, endLabel, endTimer);
    Show(footerBarTicketsGO, true);
    ShowNumber(footerBarTicketsCount, WclManager::Get()->GetTicketsQuantity());
    ShowPanel();
    FitTrack();
    if (!setupedUi && so) SetupUi();
    SetupExtraData();
    SetupUser();
    PrepareInfoPopup();
    league::ShowVipBackground(activeEvent->thisEvent);
    Show(rankPanel, true);
}

void UIWCProgressPage::ResetData() {
    pointCount->SetIntegerCounter(0);
    avatarUrl_.clear();
    stageTf->SetText("");
    footerBarTicketsCount->SetText("");
    Show(loadingAvatar, true);
    Show(userFlag, false);
}

void UIWCProgressPage::TakeActiveEvent() {
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    if (activeEvent != manager.GetActiveEvent()) {
        if (activeEvent) {
            activeEvent->OnEventStateUpdated.Remove(this);
            activeEvent->OnEventEnd.Remove(this);
        }
        activeEvent = manager.GetActiveEvent();
        activeEvent->OnEventStateUpdated.Add(this, &UIWCProgressPage::OnEventUpdate);
        activeEvent->OnEventEnd.Add(this, &UIWCProgressPage::OnEventEnd);
        setupedUi = false;
    }
    so = manager.GetEventRamData(activeEvent->thisEventId);
    manager.OnVipPassBought.Remove(this);
    manager.OnVipPassBought.Add(this, &UIWCProgressPage::OnVipPassBought);
}

void UIWCProgressPage::FitTrack() {
    if (!specialEventProgressPanel) return;
    engine::SceneObject& track = specialEventProgressPanel->Owner();
    const float share =
        engine::RectTransform::Of(*progressPanelContainer)->Height() / engine::RectTransform::Of(track)->Height();
    progressPanelContainer->SetLocalScale(engine::Vector3::One() * std::min(share, 1.0f));
}

void UIWCProgressPage::SetupUi() {
    for (engine::UIImage* image : logoBgs) image->SetColor(so->LogoBgColor);
    events::ColorTitles(*so, {eventName, chooseLabel});
    events::ColorTexts(*so, {endLabel});
    events::ColorValues(*so, endTimer);
    setupedUi = true;
}

void UIWCProgressPage::SetupExtraData() {
    if (const auto data = league::ExtraDataFor(this, league::ShownPackage(), league::Load::IfHere))
        ShowExtraData(*data);
}

void UIWCProgressPage::OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) {
    if (packageName != league::ShownPackage()) return;
    ShowExtraData(*data);
    league::StopListening(this);
}

void UIWCProgressPage::ShowExtraData(const SpecialEventExtraDataSO& data) const {
    logo->SetSprite(data.cupSprite);
    footerBarTicketsImage->SetSprite(data.ticket);
    bannerImage->SetSprite(data.banner);
    stageTf->SetText(league::TextOf(data, "phase_text"));
}

void UIWCProgressPage::Signal_OnHide() {
    UISpecialEventProgressPage::Signal_OnHide();
    Signal_OnAutoInfoPopupClose();
}

// --- The player

void UIWCProgressPage::SetupUser() {
    const AvatarAddress address = AvatarAddress::OfSelf();
    avatarUrl_ = address.url;
    league::ShowAvatar(userAvatar, nullptr);
    address.RequestFor(this);

    WclManager& manager = *WclManager::Get();
    league::ShowFlag(userFlag, manager.userCountry().country_code.value_or(""));
    Show(userFlag, true);
    pointCount->SetIntegerCounter(league::Counted(manager.userData().winnings));
}

void UIWCProgressPage::OnAvatarReceived(const league::Picture& sprite, const std::string& url) {
    if (url != avatarUrl_) return;
    league::ShowAvatar(userAvatar, sprite);
    Show(loadingAvatar, false);
}

void UIWCProgressPage::OnUserScoredPoints(int extraPoints) {
    if (Owner().IsActive()) league::CountUp(*pointCount, WclManager::Get()->userData().winnings, extraPoints);
}

void UIWCProgressPage::Signal_OnUserClick() {
    UIRoot::Instance()->ShowUserInfoPanelForUserId(PlayerData::Instance()->userData.id, false);
}

// --- The popup of the first visit

void UIWCProgressPage::PrepareInfoPopup() {
    Signal_OnAutoInfoPopupClose();
    showPopup_ = UserPlayerPrefsHandler::Get()->GetWorldChampionshipAutoOpenPopup();
    if (!showPopup_) return;
    popupRef_ = engine::World::Clone(progressInfoAutoPopupPrefab->Owner(), &Owner())->Get<UIWCprogressInfo>();
    Show(popupRef_, true);
}

void UIWCProgressPage::Signal_OnAutoInfoPopupClose() {
    if (popupRef_) popupRef_->Owner().Destroy();
    popupRef_ = nullptr;
    showPopup_ = false;
}

void UIWCProgressPage::OnFrame() {
    if (!SpecialEventsManager::Get()->HasActiveEvent()) return Signal_OnBackRelease();
    if (!std::exchange(showPopup_, false) || !activeEvent) return;
    popupRef_->OnShow(activeEvent->thisEvent->nameId, activeEvent->thisEvent->customEventTag);
    UserPlayerPrefsHandler::Get()->SetWorldChampionshipAutoOpenPopup();
}

// --- Changes of the event

void UIWCProgressPage::OnEventUpdate() {
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    if (!active) return;
    if (active->IsInOngoingState(true)) return events::ShowTimeLeft(*active, endLabel, endTimer);
    if (!active->IsInUIEndedState()) return;
    events::ShowKey(endLabel, "special_event_ended_label");
    Show(endTimer, false);
    if (!Owner().IsActive()) return;
    const std::string page =
        CustomViewManager::Get()->GetSpecialEventBufferRewardPageName(active->thisEvent->customEventTag);
    UIManager::Get()->GoToPage(page.empty() ? "MainPage" : page);
}

void UIWCProgressPage::OnEventEnd() {
    if (!Owner().IsActive()) return;
    if (league::EndedEvent())
        league::GoToEndRewardPage(true);
    else
        Signal_OnBackRelease();
    activeEvent->OnEventStateUpdated.Remove(this);
    std::exchange(activeEvent, nullptr)->OnEventEnd.Remove(this);
}

void UIWCProgressPage::OnVipPassBought() {
    UISpecialEventProgressPage::OnVipPassBought();
    if (popupRef_) popupRef_->ClosePopupInternal();
}

// --- Buttons

void UIWCProgressPage::Signal_OnInfoRelease() {
    if (Press(Gate::Inputs)) UIManager::Get()->PushPopup("wcInfoPopup");
}

void UIWCProgressPage::Signal_OnBackRelease() {
    if (!popupRef_)
        UISpecialEventProgressPage::Signal_OnBackRelease();
    else if (Press(Gate::Inputs, ""))
        popupRef_->ClosePopupInternal();
}
