#include "events/cups/UISpecialEventCupInfoPopup.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/cups/CupBadge.h"
#include "events/cups/CupSprite.h"
#include "events/progress/SpecialEventCupPrizeInfo.h"
#include "events/progress/UISpecialEventProgressPage.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipTournamentHandler.h"
#include "ui/scrollers/UISliderElement.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UISpecialEventCupInfoPopup, UIWindow) {
    FIELDS(userIcon, userCup, coinsInfo, title, tfVipBonusLabel, tfVipPassLabel, tfPurchaseVipPass, tfGetVipPass,
           cupPrizeInfoContainer, cupPrizeInfoTemplate, cupPrizeInfoVipTemplate, goVipGo);
    METHODS(Signal_OnVipPassRelease);
}

void UISpecialEventCupInfoPopup::OnShow() {
    if (AppStateManager* states = AppStateManager::Get()) states->ChangeMinorState("CupInfoPopup");
    if (!TakeActiveEvent()) return OnLeft();
    ShowCupBadge(userIcon, userCup, so.get(), SpecialEventCup::Gold);
    ShowText(coinsInfo, Translate("special_event_coins_leaderboard"));
    ShowText(title, Translate("special_event_display_cups_profile"));
    ShowText(tfVipBonusLabel, Translate("vip_bonus_label"));
    Show(tfVipBonusLabel, false);
    ShowVipOffer();
    ClearPrizes();
    SetupPrizes();
    Enter();
    UISound::Panel();
}

bool UISpecialEventCupInfoPopup::TakeActiveEvent() {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    activeEvent = events.GetActiveEvent();
    if (!activeEvent || !activeEvent->thisEvent) return false;
    so = events.GetEventRamData(activeEvent->thisEventId);
    soCup = events.GetCupRamData(activeEvent->thisEventId);
    return true;
}

void UISpecialEventCupInfoPopup::ShowVipOffer() const {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    Show(goVipGo,
         events.SpecialEventCanBeVip(activeEvent->thisEventId) && !events.HasVipPass(activeEvent->thisEventId));
    ShowText(tfGetVipPass, Translate("vip_pass_panel_bottom_description"));
    ShowText(tfVipPassLabel, Translate("vip_pass_label"));
    ShowText(tfPurchaseVipPass, Translate("purchase_vip_pass"));
}

void UISpecialEventCupInfoPopup::SetupPrizes() {
    const auto next = activeEvent->thisEvent->GetStageById(activeEvent->currentProgress.currentStageId);
    stagesWithPrize.clear();
    for (const auto& stage : activeEvent->thisEvent->stages)
        if (stage->stagePosition >= (next ? next->stagePosition : 0) &&
            activeEvent->StageHasAnyPrize(stage->stagePosition, false))
            stagesWithPrize.push_back(stage);
    for (const auto& stage : stagesWithPrize) AddPrizeRow(*stage);
}

void UISpecialEventCupInfoPopup::AddPrizeRow(const SpecialEventStageDescription& stage) {
    const int position = stage.stagePosition;
    const bool hasVipPrize = activeEvent->StageHasAnyVipPrize(position, false);
    if (hasVipPrize) Show(tfVipBonusLabel, true);
    SceneObject& row =
        *World::Clone(hasVipPrize ? *cupPrizeInfoVipTemplate : *cupPrizeInfoTemplate, cupPrizeInfoContainer);
    row.SetName(Str("Prize", position + 1));
    row.SetActive(true);
    prizesPool.emplace_back(row.Get<SpecialEventCupPrizeInfo>())
        ->Setup(activeEvent->GetRewards(position, false), soCup ? soCup->cupSpriteTemplate.Get() : nullptr,
                so ? so->logoLayout.Get() : nullptr, static_cast<int>(stage.cup) - 1, position, so,
                activeEvent->ShouldReceiveCup(position, false) && stage.cup != SpecialEventCup::None, true, false,
                activeEvent->GetVipRewards(position, false));
}

void UISpecialEventCupInfoPopup::ClearPrizes() {
    for (SpecialEventCupPrizeInfo* row : std::exchange(prizesPool, {})) {
        if (!row) continue;
        if (row->Owner().IsActive()) row->OnClose();
        row->Owner().DestroyNow();
    }
}

void UISpecialEventCupInfoPopup::Signal_OnCloseRelease() {
    UISound::Click();
    ClosePopupInternal();
}

void UISpecialEventCupInfoPopup::ClosePopupInternal() {
    if (!Close()) return;
    const UIPage* page = UIManager::Get()->ActivePage();
    if (auto* progress = page ? page->Get<UISpecialEventProgressPage>() : nullptr) progress->OnPopupClosed();
}

// The rows go only now, so that they shrink with the popup.
void UISpecialEventCupInfoPopup::OnLeft() {
    ClearPrizes();
    if (AppStateManager* states = AppStateManager::Get()) states->Back(false, false, false);
    Remove();
}

void UISpecialEventCupInfoPopup::Signal_OnVipPassRelease() {
    if (!Press(Gate::Inputs, "") || !activeEvent || SpecialEventsManager::Get()->HasVipPass(activeEvent->thisEventId))
        return;
    *VipTournamentHandler::fromRewardPage = false;
    VazizoAnalyticsEvents::Instance()->SetVipPassPurchasePlacement(
        VazizoAnalyticsEvents::VipPassPlacement::TournamentInfo);
    UIRoot::Instance()->ShowBecomeVipPanel();
}
