#include "events/cups/UISpecialEventCupCollectPopup.h"

#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/types.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/cups/CupBadge.h"
#include "events/cups/CupSprite.h"
#include "events/progress/SpecialEventColletVipPrizes.h"
#include "events/progress/SpecialEventCupPrizeInfo.h"
#include "events/progress/SpecialEventProgressVipPrizeUI.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "ui/scrollers/UISliderElement.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UISpecialEventCupCollectPopup, UIWindow) {
    FIELDS(rootWithCupGO, rootWithoutCupGO, collectBtContainerWithCup, collectBtContainerWithoutCup, prize,
           prizeWithoutCup, collectButton, collectButtonWithoutCup, title, tfAwarded, tfClaimYourRewards,
           titleWithoutCup, tfAwardedWithoutCup, tfClaimYourRewardsWithoutCup, userIcon, userCup, collectFxTemplate);
    FIELDS(ContainerVip, ContainerNonVip, vipPassPrizes, goVipPrizes, tfGoVip, potentialPrizeAmount);
    FIELDS(commonBg, collectBtSprite, bg, stroke, outlines, vipGradientGO, collectNormalSprite, collectVipSprite,
           prizeBgNormalColor, prizeBgVipColor, bgNormalColor, bgVipColor, strokeNormalColor, strokeVipColor,
           outlinesNormalColor, outlinesVipColor);
    METHODS(Signal_OnCollectRelease);
}

struct UISpecialEventCupCollectPopup::Layout {
    SceneObject *root, *buttonContainer;
    SpecialEventCupPrizeInfo* prize;
    Button* button;
    Text *title, *awarded, *claim;
};

UISpecialEventCupCollectPopup::Layout UISpecialEventCupCollectPopup::ShownLayout() const {
    if (shouldReceiveCup_)
        return {rootWithCupGO, collectBtContainerWithCup, prize, collectButton, title, tfAwarded, tfClaimYourRewards};
    return {
        rootWithoutCupGO,    collectBtContainerWithoutCup, prizeWithoutCup, collectButtonWithoutCup, titleWithoutCup,
        tfAwardedWithoutCup, tfClaimYourRewardsWithoutCup};
}

static UIRewardPage* ResultsUnderCollectPopup() {
    const auto& page = UIRoot::Instance()->RewardPage;
    return page.IsActive() ? page.Get() : nullptr;
}

void UISpecialEventCupCollectPopup::OnShow() {
    redeemed_ = false;
    activeEvent_ = SpecialEventsManager::Get()->GetActiveEvent();
    if (!*stageDescription || !activeEvent_) return Remove();

    const int position = (*stageDescription)->stagePosition;
    shouldReceiveCup_ =
        activeEvent_->ShouldReceiveCup(position, true) && (*stageDescription)->cup != SpecialEventCup::None;
    rewards = activeEvent_->GetRewards(position, true);
    ShowPrize(**stageDescription);
    SetGfxForNonVip();
    if (ContainerVip && ContainerNonVip) ShowVipBlocks(position);

    if (UIRewardPage* results = ResultsUnderCollectPopup()) results->OnPopupOpened();
    Enter();
    UISound::Panel();
    GameAudioManager::Instance()->PlayExultSound(true);
}

void UISpecialEventCupCollectPopup::ShowPrize(const SpecialEventStageDescription& stage) const {
    const auto so = SpecialEventsManager::Get()->GetEventRamData(activeEvent_->thisEventId);
    const auto soCup = SpecialEventsManager::Get()->GetCupRamData(activeEvent_->thisEventId);
    const Layout shown = ShownLayout();
    Show(rootWithCupGO, false);
    Show(rootWithoutCupGO, false);
    Show(shown.root, true);
    shown.button->interactable = true;
    ShowText(shown.title, Translate("special_event_prize_title"));
    ShowText(shown.awarded, Translate("leaderboard_reward_text"));
    ShowText(shown.claim, Translate("vip_pass_popup_bottom_description"));
    if (shouldReceiveCup_) ShowCupBadge(userIcon, userCup, so.get(), stage.cup);
    shown.prize->Setup(rewards, soCup ? soCup->cupSpriteTemplate.Get() : nullptr, so ? so->logoLayout.Get() : nullptr,
                       static_cast<int>(stage.cup) - 1, stage.stagePosition, so, shouldReceiveCup_, false,
                       shouldReceiveCup_, {});
}

void UISpecialEventCupCollectPopup::ShowVipBlocks(int position) {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const bool canBeVip = events.SpecialEventCanBeVip(activeEvent_->thisEventId);
    const bool hasPass = events.HasVipPass(activeEvent_->thisEventId);
    const SpecialEventPrize vipRewards = canBeVip ? activeEvent_->GetVipRewards(position, true) : std::nullopt;
    const bool hasVipRewards = vipRewards && !vipRewards->empty();
    tfGoVip->SetText(Translate("vip_bonus_go_vip"));

    const Layout shown = ShownLayout();
    for (SceneObject* block : {ContainerVip, ContainerNonVip}) block->SetParent(shown.root, false);
    shown.buttonContainer->SetAsLastSibling();
    Show(ContainerVip, hasPass && hasVipRewards);
    Show(ContainerNonVip, !hasPass && hasVipRewards);
    Show(shown.claim, !hasPass && hasVipRewards);
    if (hasPass) SetGfxForVip();
    if (!hasVipRewards) return;
    if (hasPass) return vipPassPrizes->Setup(vipRewards);
    goVipPrizes->Setup(vipRewards, true, false);
    potentialPrizeAmount->SetText(PrizeParts::AmountOfMoneyAlone(vipRewards));
}

void UISpecialEventCupCollectPopup::SetGfx(bool isVip) const {
    for (UIImage* image : collectBtSprite) image->SetSprite(isVip ? collectVipSprite : collectNormalSprite);
    for (UIImage* image : commonBg) image->SetColor(isVip ? prizeBgVipColor : prizeBgNormalColor);
    for (UIImage* image : bg) image->SetColor(isVip ? bgVipColor : bgNormalColor);
    for (UIImage* image : stroke) image->SetColor(isVip ? strokeVipColor : strokeNormalColor);
    for (Text* label : outlines) label->SetOutlineColor(isVip ? outlinesVipColor : outlinesNormalColor);
    for (SceneObject* object : vipGradientGO) Show(object, isVip);
}

// ---- Closing

void UISpecialEventCupCollectPopup::Signal_OnCollectRelease() {
    if (redeemed_ || !SpecialEventsManager::Get()->HasActiveEvent()) return;
    redeemed_ = true;
    UISound::Play("menu_button_collect");
    if (!collectFx_ && collectFxTemplate) collectFx_ = World::Clone(*collectFxTemplate, &Owner());
    if (collectFx_) collectFx_->SetPosition(ShownLayout().button->Owner().Position());
    ShowAnew(collectFx_);
    ShownLayout().button->interactable = false;
    ClosePopupInternalDelayed(0.5f);
}

void UISpecialEventCupCollectPopup::ClosePopupInternalDelayed(float delay) {
    if (CloseAfter(delay)) StartRoutine(EndPrizeEffects(delay));
}

Routine UISpecialEventCupCollectPopup::EndPrizeEffects(float delay) const {
    if (delay > 0) co_await RealSeconds(delay);
    ShownLayout().prize->OnClose();
}

void UISpecialEventCupCollectPopup::Signal_OnCloseRelease() {
    UISound::Click();
    ClosePopupInternal();
}

void UISpecialEventCupCollectPopup::ClosePopupInternal() {
    if (exiting) return;
    if (UIRewardPage* results = ResultsUnderCollectPopup()) results->OnPopupClosed();
    ClosePopupInternalDelayed(0);
}

void UISpecialEventCupCollectPopup::OnFrame() {
    if (exiting || SpecialEventsManager::Get()->HasActiveEvent()) return;
    ClosePopupInternalDelayed(0);
    if (UIRewardPage* results = ResultsUnderCollectPopup()) results->ShowBackBtn();
}

void UISpecialEventCupCollectPopup::OnLeft() {
    Show(collectFx_, false);
    if (redeemed_) {
        UIManager::Get()->GoToPage("SpecialEventCupRewardPage");
        *UIShopPopup::SelectedBagCategory = BagCategory::premium;
        GameManager::Instance()->OnChangingToPage("OpenBagPage", false);
    }
    AssetBundleDownloadsManager::ResumeAssetBundles();
    Remove();
}
