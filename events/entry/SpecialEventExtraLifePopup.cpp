#include "events/entry/SpecialEventExtraLifePopup.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/cups/CupSprite.h"
#include "events/progress/SpecialEventCupPrizeInfo.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(SpecialEventExtraLifePopup, UIWindow) {
    FIELDS(tfTitle, tfDescriptionLow, tfDescriptionHight, tfYes, yesBt, prizeInfo);
    METHODS(Signal_OnYesRelease, ExtraLifeRewardSuccess, ExtraLifeFail);
}

void SpecialEventExtraLifePopup::OnShow() {
    constexpr float kEntryDelay = 2;  // seconds; the popup's animation waits until the last life has gone
    showTime_ = engine::Time::UnscaledNow();
    exiting = false;
    const auto event = SpecialEventsManager::Get()->GetActiveEvent();
    if (!event) return;
    Enter();
    ShowPrize(*event);
    tfYes->SetText(Translate("menu_yes"));
    tfTitle->SetText(Translate("special_event_watch_video_title"));
    tfDescriptionLow->SetText(Translate("special_event_watch_video_desc_low"));
    tfDescriptionHight->SetText(Translate("special_event_watch_video_desc_high"));
    yesBt->interactable = true;
    GameAudioManager::Instance()->PlaySoundDelayed("menu_panel", kEntryDelay);
}

// The prize of the first stage that still has one.
void SpecialEventExtraLifePopup::ShowPrize(const ActiveEventState& event) const {
    Show(prizeInfo, false);
    if (!event.thisEvent) return;
    const auto design = SpecialEventsManager::Get()->GetEventRamData(event.thisEventId);
    const auto cups = SpecialEventsManager::Get()->GetCupRamData(event.thisEventId);
    for (const auto& stage : event.thisEvent->stages) {
        const int position = stage->stagePosition;
        if (!event.StageHasAnyPrize(position, false)) continue;
        Show(prizeInfo, true);
        return prizeInfo->Setup(event.GetRewards(position, false), cups ? cups->cupSpriteTemplate.Get() : nullptr,
                                design ? design->logoLayout.Get() : nullptr, static_cast<int>(stage->cup) - 1, position,
                                design, true, false, false, {});
    }
}

void SpecialEventExtraLifePopup::Signal_OnYesRelease() {
    yesBt->interactable = false;  // first, because a video may fail at once, which enables it again
    ZazivoDuradAri::Instance()->RequestVideoAds(ZazivoDuradAri::cupEventPlacement);
}

void SpecialEventExtraLifePopup::ExtraLifeFail() {
    yesBt->interactable = true;
}

void SpecialEventExtraLifePopup::Signal_OnCloseRelease() {
    if (engine::Time::UnscaledNow() - showTime_ < MIN_OPEN_TIME || !Press(Gate::None)) return;
    Close();
    const ZazivoDuradAri& videos = *ZazivoDuradAri::Instance();
    if (!videos.VideoAdsAreEnabled() || !videos.ShouldShowVideoButtonForCupEvent() || !yesBt->IsLive()) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnVideoAdsSuggestionClosed(ZazivoDuradAri::cupEventPlacement);
}

void SpecialEventExtraLifePopup::OnLeft() {
    if (const auto& results = UIRoot::Instance()->RewardPage; results.IsActive())
        results->ExtraLifeInTournamentPopupShown();
    Remove();
}
