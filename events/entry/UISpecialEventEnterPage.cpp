#include "events/entry/UISpecialEventEnterPage.h"

#include "app/GameManager.h"
#include "app/state/AppStateManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/entry/EventEntry.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/EventWidgets.h"
#include "events/league/LeagueWidgets.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsDownloadsManager.h"
#include "events/SpecialEventsManager.h"
#include "protocol/leaderboard_country_entry.h"
#include "protocol/leaderboard_entry.h"
#include "social/friends/AvatarAddress.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/Press.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UISpecialEventEnterPage) {
    FIELDS(eventName, phaseTf, desc, endLabel, endTimer, currencyBarPlaceholder, logoBgs, cup, tickets, bannerImage,
           uiParticlePlaceHolder, ticketsGO, ticketsCount, elasticIn, enterBtn, lockedButton, enterBtnCanvas,
           btEnterText, btEnterValue, btEnterCash, btEnterTickets, requiresPanel, requiresLabel, requiresValue,
           decorationCardsRef, profileData, pointCount, userAvatar, userFlag, loadingAvatar, rankPanel, loading);
    METHODS(Signal_OnShow, Signal_OnHide, Signal_OnBackRelease, Signal_OnEnterRelease, UserConfirm,
            Signal_OnLockedRelease, Signal_OnInfoRelease);
}

void UISpecialEventEnterPage::OnCreate() {
    WclManager::Get()->OnUserScoredPoints.Add(this, &UISpecialEventEnterPage::OnUserScoredPoints);
}

// --- Showing

void UISpecialEventEnterPage::Signal_OnShow() {
    constexpr int kSeenForGood = 10;
    UIRoot::SetInputsEnabled(true);
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    if (!manager.ActiveDescription()) return;
    if (activeEvent_) activeEvent_->OnEventStateUpdated.Remove(this);
    activeEvent_ = manager.GetActiveEvent();
    activeEvent_->OnEventStateUpdated.Add(this, &UISpecialEventEnterPage::OnEventUpdate);
    manager.OnVipPassBought.Remove(this);
    manager.OnVipPassBought.Add(this, &UISpecialEventEnterPage::OnVipPassBought);

    BringIn();
    UIBackgroundController& background = *UIBackgroundController::Instance();
    Show(background.logoCanvasGroup, false);
    events::ShowKey(eventName, activeEvent_->thisEvent->nameId);
    ShowTerms();
    OnEventUpdate();
    SetupUi();
    events::ShowPurse(currencyBarPlaceholder);
    Show(loadingAvatar, true);
    SetupUser();
    Show(rankPanel, true);

    manager.SetEventSeen(activeEvent_->thisEventId, kSeenForGood);
    *UISpecialEventBadgeBase::isDelayedTapWaiting = false;
    if (events::HoldsVipPass(*activeEvent_)) background.SetVipTournamentMaterial();
}

void UISpecialEventEnterPage::BringIn() {
    WclManager& league = *WclManager::Get();
    waitingForServerUpdate_ = league.leaderboardUpdateRequested;
    Show(loading, waitingForServerUpdate_);
    if (!waitingForServerUpdate_) return SlideIn();
    if (!league.hasData()) league.OnDesireLeaderboardUpdate();
    elasticIn.at(1)->ResetPosition(true);
}

void UISpecialEventEnterPage::SlideIn() const {
    for (UIElasticInAndOut* element : elasticIn) {
        element->movementOut = false;
        element->StartAnimation();
    }
}

void UISpecialEventEnterPage::StopSliding() const {
    for (UIElasticInAndOut* element : elasticIn) element->StopAnimation();
}

void UISpecialEventEnterPage::ShowTerms() const {
    const int held = WclManager::Get()->GetTicketsQuantity();
    const bool isLocked = EventEntry::IsLevelTooLow(*activeEvent_), pays = held < 1;
    AppStateManager::Report(StateManagement::State::SpecialEventEnterPage, isLocked ? "LevelTooLow"
                                                                           : pays   ? "PayToEnter"
                                                                                    : "EnterWithTicket");
    EventEntry::ShowLock(isLocked, *enterBtn, *enterBtnCanvas, *lockedButton);
    events::ShowRequiredLevel(activeEvent_->thisEvent->minEntryLevel, requiresLabel, requiresValue);
    Show(requiresPanel, isLocked);

    events::ShowKey(btEnterText, "special_event_join_pay");
    Show(btEnterValue, true);
    ShowNumber(btEnterValue, pays ? EventEntry::TicketPrice(*activeEvent_) : 1);
    Show(btEnterCash, pays);
    Show(btEnterTickets, !pays);
    ShowNumber(ticketsCount, pays ? 0 : held);
    Show(ticketsGO, true);
}

void UISpecialEventEnterPage::SetupUi() {
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    manager.OnExtraDataLoaded.Remove(this);
    if (const auto extraData = manager.GetShownEventExtraData()) {
        ShowExtraData(*extraData);
    } else {
        manager.OnExtraDataLoaded.Add(this, &UISpecialEventEnterPage::OnExtraDataLoaded);
        SpecialEventsDownloadsManager::Get()->SetRequestLoadInRam(activeEvent_->thisEvent->extraDataPackageName, true);
    }

    const auto design = manager.GetEventRamData(activeEvent_->thisEventId);
    if (!design) return;
    for (engine::UIImage* image : logoBgs) image->SetColor(design->LogoBgColor);
    events::ColorTitles(*design, {eventName});
    events::ColorTexts(*design, {desc, endLabel});
    events::ColorValues(*design, endTimer);
}

void UISpecialEventEnterPage::OnExtraDataLoaded(const std::string& pckName,
                                                std::shared_ptr<SpecialEventExtraDataSO> dataSo) {
    if (pckName != activeEvent_->thisEvent->extraDataPackageName) return;
    ShowExtraData(*dataSo);
    SpecialEventsManager::Get()->OnExtraDataLoaded.Remove(this);
}

void UISpecialEventEnterPage::ShowExtraData(const SpecialEventExtraDataSO& data) const {
    const auto showPicture = [](engine::UIImage* image, const SpecialEventExtraDataSO::Picture& picture) {
        image->SetSprite(picture);
        image->SetEnabled(picture != nullptr);
    };
    showPicture(cup, data.cupSprite);
    showPicture(bannerImage, data.banner);
    for (engine::UIImage* ticket : tickets) showPicture(ticket, data.ticket);
    events::ShowKey(phaseTf, data.GetLocalizationById("phase_text"));
    desc->SetLocalizationId(data.GetLocalizationById("enter_description"), "$",
                            league::CountryName(WclManager::Get()->userCountry().country_code.value_or("")), false);
}

void UISpecialEventEnterPage::OnEventUpdate() {
    events::ShowTimeLeft(*activeEvent_, endLabel, endTimer);
}

void UISpecialEventEnterPage::OnVipPassBought() {
    UIBackgroundController::Instance()->TriggerVipTournamentAnimation();
}

// --- The player's card

void UISpecialEventEnterPage::SetupUser() {
    Show(profileData, activeEvent_->attemptCount >= 1);
    if (activeEvent_->attemptCount < 1) return;
    const AvatarAddress address = AvatarAddress::OfSelf();
    avatarUrl_ = address.url;
    league::ShowAvatar(userAvatar, nullptr);
    address.RequestFor(this);
    const vazizo::leaderboard_entry& user = WclManager::Get()->userData();
    league::ShowFlag(userFlag, user.country_code.value_or(""));
    pointCount->SetIntegerCounter(league::Counted(user.winnings));
}

void UISpecialEventEnterPage::OnAvatarReceived(const std::shared_ptr<const engine::Sprite>& avatarSprite,
                                               const std::string& requestedUrl) {
    if (requestedUrl != avatarUrl_) return;
    league::ShowAvatar(userAvatar, avatarSprite);
    Show(loadingAvatar, false);
}

void UISpecialEventEnterPage::OnUserScoredPoints(int extraPoints) {
    if (Owner().IsActive()) league::CountUp(*pointCount, WclManager::Get()->userData().winnings, extraPoints);
}

// --- Leaving

void UISpecialEventEnterPage::OnFrame() {
    const SpecialEventsManager& manager = *SpecialEventsManager::Get();
    const auto event = manager.ActiveDescription();
    if (!event) return Signal_OnBackRelease();
    if (manager.GetActiveEvent()->IsInUIEndedState()) {
        const std::string page = CustomViewManager::Get()->GetSpecialEventBufferRewardPageName(event->customEventTag);
        return UIManager::Get()->GoToPage(page.empty() ? "MainPage" : page);
    }
    if (!waitingForServerUpdate_ || WclManager::Get()->leaderboardUpdateRequested) return;
    BringIn();
    ShowAnew(rankPanel);
}

void UISpecialEventEnterPage::Signal_OnHide() {
    UIManager::Get()->PopPopup();
}

void UISpecialEventEnterPage::Signal_OnBackRelease() {
    if (!Press(Gate::Inputs)) return;
    StopSliding();
    UIManager::Get()->GoToPage("MainPage");
    GameManager::Instance()->OnChangingToPage("MainPage", false);
    UIBackgroundController::Instance()->SetStandardMaterial();
    SpecialEventsManager::Get()->OnVipPassBought.Remove(this);
}

void UISpecialEventEnterPage::Signal_OnEnterRelease() {
    const auto event = SpecialEventsManager::Get()->GetActiveEvent();
    if (!event || !Press(Gate::Inputs)) return;
    if (event->secsToUIEnd >= CANNOT_ENTER_SECS) return HandleEnterEvent();
    UIRoot::Instance()->ShowYesOrNo("world_cup_entry_popup_title", "world_cup_entry_popup_desc", "", "",
                                    [this](bool confirm) { UserConfirm(confirm); });
}

void UISpecialEventEnterPage::UserConfirm(bool confirm) {
    if (confirm && SpecialEventsManager::Get()->ActiveDescription()) HandleEnterEvent();
}

void UISpecialEventEnterPage::HandleEnterEvent() {
    StopSliding();
    *ShouldShowProgressPage = EventEntry::Enter(*SpecialEventsManager::Get()->GetActiveEvent());
}

void UISpecialEventEnterPage::Signal_OnLockedRelease() {
    EventEntry::ShakeLock(*lockedButton);
}

void UISpecialEventEnterPage::Signal_OnInfoRelease() {
    if (Press(Gate::Inputs)) UIManager::Get()->PushPopup("wcInfoPopup");
}
