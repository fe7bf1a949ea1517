#include "events/entry/UISpecialEventStartPopup.h"

#include "app/state/AppStateManager.h"
#include "events/ActiveEventState.h"
#include "events/entry/EventEntry.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipTournamentHandler.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UISpecialEventStartPopup, UIWindow) {
    FIELDS(eventName, desc, endLabel, endTimmer, requiresLabel, requiresValue, uiParticlePlaceHolder, logo, customLabel,
           vipSectionContainer, tfVipPassDesc, tfVipPassLabel, tfNew, vipBt, lockedSectionContainer, bottomExtension);
    METHODS(Signal_OnVipPassRelease, ClosePopupInternal);
}

void UISpecialEventStartPopup::OnShow() {
    const SpecialEventsManager& manager = *SpecialEventsManager::Get();
    if (activeEvent != manager.GetActiveEvent()) setupedUi_ = false;
    AppStateManager::Report(StateManagement::State::SpecialEventComingSoonPopup);
    activeEvent = manager.GetActiveEvent();
    if (manager.ActiveDescription()) {
        so = manager.GetEventRamData(activeEvent->thisEventId);
        uiParticleEffect_.Create(so.get(), uiParticlePlaceHolder);
        uiParticleEffect_.Play();
        ShowTexts();
        ShowSections();
        if (!setupedUi_ && so) SetupUi();
    }
    Enter();
    UISound::Panel();
}

void UISpecialEventStartPopup::ShowTexts() const {
    const SpecialEventDescription& event = *activeEvent->thisEvent;
    events::ShowKey(eventName, event.nameId);
    events::ShowKey(desc, event.enterPopupDescription);
    events::ShowOptionalKey(customLabel, event.customEnterLabel);
    events::ShowKey(endLabel, "special_event_starts_in");
    events::ShowRequiredLevel(event.minEntryLevel, requiresLabel, requiresValue);
    endTimmer->SetRemainigTime(activeEvent->secsToStart);
}

void UISpecialEventStartPopup::ShowSections() const {
    const bool isLocked = EventEntry::IsLevelTooLow(*activeEvent);
    const bool offersVip =
        !isLocked && vipSectionContainer && SpecialEventsManager::Get()->SpecialEventCanBeVip(activeEvent->thisEventId);
    Show(lockedSectionContainer, isLocked);
    Show(vipSectionContainer, offersVip);
    if (!isLocked) Show(bottomExtension, !offersVip);
    if (offersVip) ShowVipOffer(activeEvent->thisEventId);
}

void UISpecialEventStartPopup::SetupUi() {
    if (logo) logo->SetSprite(so->Logo);
    events::ColorTitles(*so, {eventName});
    events::ColorTexts(*so, {desc, endLabel, requiresLabel});
    events::ColorValues(*so, endTimmer, requiresValue);
    setupedUi_ = true;
}

void UISpecialEventStartPopup::Signal_OnCloseRelease() {
    UISound::Click();
    ClosePopupInternal();
}

void UISpecialEventStartPopup::Signal_OnVipPassRelease() {
    if (!activeEvent || events::HoldsVipPass(*activeEvent) || !Press(Gate::Inputs)) return;
    *VipTournamentHandler::fromRewardPage = false;
    UIRoot::Instance()->ShowBecomeVipPanel();
}

void UISpecialEventStartPopup::ClosePopupInternal() {
    if (Close()) uiParticleEffect_.Stop();
}

void UISpecialEventStartPopup::OnFrame() {
    if (!activeEvent || !activeEvent->IsInComingSoonState()) ClosePopupInternal();
}
