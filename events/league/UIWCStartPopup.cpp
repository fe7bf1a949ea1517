#include "events/league/UIWCStartPopup.h"

#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "ui/text/LocalizedRtlText.h"

DESCRIBE(UIWCStartPopup, UISpecialEventStartPopup) {
    FIELDS(stageLabel, cup);
}

void UIWCStartPopup::OnShow() {
    UISpecialEventStartPopup::OnShow();
    if (!activeEvent || !activeEvent->thisEvent) return;
    if (const std::string& tag = activeEvent->thisEvent->customEventTag; league::IsPhaseTag(tag))
        stageLabel->SetLocalizationId(tag, true, true);
    else if (const auto data = league::ExtraDataFor(this, league::ShownPackage(), league::Load::IfHere))
        ShowExtraData(*data);
}

void UIWCStartPopup::OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) {
    if (packageName != league::ShownPackage()) return;
    ShowExtraData(*data);
    league::StopListening(this);
}

void UIWCStartPopup::ShowExtraData(const SpecialEventExtraDataSO& data) const {
    stageLabel->SetText(league::TextOf(data, "phase_text"));
    cup->SetSprite(data.cupSprite);
}
