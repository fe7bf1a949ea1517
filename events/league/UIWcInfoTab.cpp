#include "events/league/UIWcInfoTab.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/cups/CupBadge.h"
#include "events/cups/CupSprite.h"
#include "events/progress/SpecialEventCupPrizeInfo.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "ui/Show.h"

DESCRIBE(UIWcInfoTab, UISpecialEventCupInfoPopup) {
    FIELDS(scrollbarGo, scrollRect);
}

void UIWcInfoTab::OnShow() {
    Clear();
    if (!TakeActiveEvent()) return;
    ShowCupBadge(userIcon, userCup, so.get(), SpecialEventCup::Gold);
    ShowText(coinsInfo, Translate("special_event_coins_leaderboard"));
    ShowText(title, Translate("special_event_display_cups_profile"));
    ShowText(tfVipBonusLabel, Translate("vip_bonus_label"));
    ::Show(tfVipBonusLabel, false);
    SetupPrizes();
    ShowVipOffer();
}

void UIWcInfoTab::SetupPrizes() {
    const SpecialEventDescription& event = *activeEvent->thisEvent;
    const bool isInRun = activeEvent->IsInOngoingState(true) && activeEvent->isPlaying;
    const auto next = isInRun ? event.GetStageById(activeEvent->currentProgress.currentStageId) : nullptr;
    stagesWithPrize.clear();
    for (const auto& stage : event.stages)
        if (activeEvent->StageHasAnyPrize(stage->stagePosition, false)) stagesWithPrize.push_back(stage);

    float height = 0;
    for (const auto& stage : stagesWithPrize)
        height += AddCard(*stage, next && stage->stagePosition < next->stagePosition);

    const bool scrolls = prizesPool.size() > 3;
    scrollRect->SetEnabled(scrolls);
    ::Show(scrollbarGo, scrolls);
    engine::RectTransform& cards = *engine::RectTransform::Of(*cupPrizeInfoContainer);
    cards.SetHeight(height);
    cards.SetAnchoredY(0);
}

// The counters of a stage that is passed already include this run.
float UIWcInfoTab::AddCard(const SpecialEventStageDescription& stage, bool isPassed) {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const int position = stage.stagePosition, level = PlayerData::Instance()->userData.Level();
    const int eventId = activeEvent->thisEventId;
    const bool lacksPass = events.SpecialEventCanBeVip(eventId) && !events.HasVipPass(eventId);
    const int count = activeEvent->GetCounterForStagePosition(position, false) - isPassed;
    const int vipCount = lacksPass ? 0 : activeEvent->GetCounterForStagePositionVip(position, false, false) - isPassed;
    const bool isVip = stage.HasAnyVipPrize(vipCount, level);
    if (isVip) ::Show(tfVipBonusLabel, true);

    engine::SceneObject& card =
        *engine::World::Clone(isVip ? *cupPrizeInfoVipTemplate : *cupPrizeInfoTemplate, cupPrizeInfoContainer);
    card.SetActive(true);
    prizesPool.emplace_back(card.Get<SpecialEventCupPrizeInfo>())
        ->Setup(stage.GetRewards(count, level), soCup ? soCup->cupSpriteTemplate.Get() : nullptr,
                so ? so->logoLayout.Get() : nullptr, static_cast<int>(stage.cup) - 1, position, so,
                count == 0 && stage.cup != SpecialEventCup::None, true, false, stage.GetVipRewards(vipCount, level));
    return engine::RectTransform::Of(card)->Height();
}

void UIWcInfoTab::StartAnimations() {
    for (SpecialEventCupPrizeInfo* card : prizesPool) card->RestartAnimations();
}

void UIWcInfoTab::StopAnimations() {
    for (SpecialEventCupPrizeInfo* card : prizesPool) card->StopCoroutines();
}
