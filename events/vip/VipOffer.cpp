#include "events/vip/VipOffer.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/Translate.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipTournamentHandler.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

bool VipOffer::ShowVipOffer(int eventId) const {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const bool isOwned = events.HasVipPass(eventId);
    const bool isNew = eventId == 1017 || eventId == 1018;  // the first events that had a pass
    Show(tfNew->Owner().Parent(), isOwned || isNew);
    tfNew->SetText(Translate(isOwned ? "vip_pass_owned" : "label_new"));
    if (!events.SpecialEventCanBeVip(eventId)) return false;

    tfVipPassLabel->SetText(Translate("vip_pass_label"));
    tfVipPassDesc->SetText(Translate(isOwned ? "you_are_vip" : "vip_pass_desc"));
    tfVipPassDesc->Owner().SetLocalScale(engine::Vector3::One() * (isOwned ? 1 : 0.8f));
    Show(vipBt, !isOwned);
    return !isOwned;
}

bool VipOffer::OpenVipPass(Place place) {
    using Placement = VazizoAnalyticsEvents::VipPassPlacement;
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const auto active = events.GetActiveEvent();
    if (!active || events.HasVipPass(active->thisEventId)) return false;
    *VipTournamentHandler::fromRewardPage = false;
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance())
        analytics->SetVipPassPurchasePlacement(place == Place::Info ? Placement::TournamentInfo
                                                                    : Placement::TournamentTutorial);
    UIRoot::Instance()->ShowBecomeVipPanel();
    return true;
}
