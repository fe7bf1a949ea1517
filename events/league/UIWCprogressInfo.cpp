#include "events/league/UIWCprogressInfo.h"

#include "app/Translate.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventExtraDataSO.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(UIWCprogressInfo, UIWindow) {
    FIELDS(titleTf, groupPhaseTf, vipSectionContainer, bottomExtension, hasCup, cup, uiParticlePlaceholder);
    FIELDS(tfVipPassDesc, tfVipPassLabel, tfNew, vipBt);
    METHODS(Signal_OnVipPassRelease, ClosePopupInternal);
}

void UIWCprogressInfo::OnShow(const std::string& nameId, const std::string& tag) {
    titleTf->SetText(Translate(nameId));
    groupPhaseTf->SetText(league::IsPhaseTag(tag) ? Translate(tag) : "");
    Enter();
    UISound::Panel();
    if (const auto data = league::ExtraDataFor(this, league::ShownPackage(), league::Load::IfHere))
        ShowExtraData(*data);
    if (const auto active = SpecialEventsManager::Get()->GetActiveEvent()) ShowActiveEvent(active->thisEventId);
}

void UIWCprogressInfo::ShowActiveEvent(int eventId) {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const bool offersPass = vipSectionContainer && events.SpecialEventCanBeVip(eventId);
    Show(vipSectionContainer, offersPass);
    Show(bottomExtension, !offersPass);
    if (offersPass) ShowVipOffer(eventId);

    eventParticleEffect_.Create(events.GetEventRamData(eventId).get(), uiParticlePlaceholder);
    eventParticleEffect_.Play();
}

void UIWCprogressInfo::OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) {
    if (packageName != league::ShownPackage()) return;
    league::StopListening(this);
    ShowExtraData(*data);
}

void UIWCprogressInfo::ShowExtraData(const SpecialEventExtraDataSO& data) const {
    groupPhaseTf->SetText(league::TextOf(data, "phase_text"));
    if (hasCup && cup) cup->SetSprite(data.cupSprite);
}

void UIWCprogressInfo::Signal_OnVipPassRelease() {
    if (Press(Gate::Inputs, "") && OpenVipPass(Place::Tutorial)) UISound::Click();
}

void UIWCprogressInfo::Signal_OnCloseRelease() {
    UISound::Click();
    ClosePopupInternal();
}

void UIWCprogressInfo::ClosePopupInternal() {
    if (Close()) DestroyEventParticles();
}

void UIWCprogressInfo::OnLeft() {
    TellPage("Signal_OnAutoInfoPopupClose");
}
