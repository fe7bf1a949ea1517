#include "events/league/LeagueEvent.h"

#include "app/Translate.h"
#include "events/CustomViewManager.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsDownloadsManager.h"
#include "events/VisibleEventState.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

namespace league {

Description EndedEvent() {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    return events.HasVisibleEvent() ? events.GetVisibleEvent()->thisEvent : nullptr;
}

Description EndedOrActiveEvent() {
    const Description ended = EndedEvent();
    return ended ? ended : SpecialEventsManager::Get()->ActiveDescription();
}

std::string PackageOf(const Description& event) {
    return event ? event->extraDataPackageName : "";
}

std::string ShownPackage() {
    return PackageOf(SpecialEventsManager::Get()->ShownDescription());
}

void RequestPackage(const std::string& package, Load load) {
    if (package.empty()) return;
    SpecialEventsDownloadsManager& downloads = *SpecialEventsDownloadsManager::Get();
    if (load == Load::Download) downloads.SetRequestAsDownloadable(package, true);
    downloads.SetRequestLoadInRam(package, true);
}

void StopListening(const engine::Component* listener) {
    SpecialEventsManager::Get()->OnExtraDataLoaded.Remove(listener);
}

std::string TextOf(const SpecialEventExtraDataSO& data, std::string_view id) {
    const std::string key = data.GetLocalizationById(id);
    return key.empty() ? "" : Translate(key);
}

void ShowVipBackground(const Description& event) {
    if (event && SpecialEventsManager::Get()->HasVipPass(event->id))
        UIBackgroundController::Instance()->SetVipTournamentMaterial();
}

bool GoToEndRewardPage(bool askForAward) {
    const Description ended = EndedEvent();
    if (!ended) return false;
    UIManager& screens = *UIManager::Get();
    UIPage* page = screens.GetPage(CustomViewManager::Get()->GetSpecialEventEndRewardPageName(ended->customEventTag));
    auto* results = page ? page->Get<UIWCEndRewardPage>() : nullptr;
    if (!results) return false;
    if (askForAward) *UIWCEndRewardPage::SendServerRequest = true;
    results->SetVisibleEvent(ended);
    screens.GoToPage(page);
    return true;
}

}  // namespace league
