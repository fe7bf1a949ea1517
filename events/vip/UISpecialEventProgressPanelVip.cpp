#include "events/vip/UISpecialEventProgressPanelVip.h"

#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/league/UIWCProgressPage.h"
#include "events/progress/SpecialEventProgressPrizeUI.h"
#include "events/progress/SpecialEventProgressVipPrizeUI.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipTournamentHandler.h"
#include "ui/motion/UIPulseEffect.h"
#include "ui/Press.h"
#include "ui/shell/SpriteDatabase.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UISpecialEventProgressPanelVip, UISpecialEventProgressPanel) {
    FIELDS(vipPrizeProgressItem, vipProgressBar, vipBtGo, lifesContainerGO, bgNormal, vipBonusGo, infiniteLifeGO, bgVip,
           tfVipBonus, vipBarBg, goVipBt, pulseEffect, hasVipPass);
    FIELDS(vipBarBgColor, vipBarVipBgColor, vipTextColor, vipTextColorOutline, vipProgressActiveColor,
           vipProgressPlaceholderColor);
    FIELDS(animateLifes, animateVipPrizes, baseTimeBetweenLifeAnimation, randomTimeBetweenLifeAnimation,
           waitTimeBetweenSingleAnimation, baseTimeBetweenPrizeAnimation, randomTimeBetweenPrizeAnimation);
    METHODS(Signal_OnVipRelease, Signal_OnMoreLivesVipRelease, Signal_OnInfoRelease, TriggerVipAnimation);
}

// ---- Building

bool UISpecialEventProgressPanelVip::PlayerHoldsPass() const {
    return activeEvent && SpecialEventsManager::Get()->HasVipPass(activeEvent->thisEventId);
}

void UISpecialEventProgressPanelVip::Setup(bool usePrev, bool interactable) {
    if (pulseEffect) pulseEffect->StopAnimation();
    remainingLifeTime_ = baseTimeBetweenLifeAnimation;
    remainingPrizeTime_ = baseTimeBetweenPrizeAnimation;
    ClearUI();
    UISpecialEventProgressPanel::Setup(usePrev, false);
    hasVipPass = PlayerHoldsPass();
    SetupVipProgressBar();

    for (SceneObject* part : {vipBtGo, lifesContainerGO, bgNormal}) Show(part, !hasVipPass);
    for (SceneObject* part : {vipBonusGo, infiniteLifeGO, bgVip}) Show(part, hasVipPass);
    ToggleProgress();
    tfVipBonus->SetText(Translate("vip_bonus_label"));
    if (hasVipPass) return SetGfxForVip();
    vipBarBg->SetColor(vipBarBgColor);
    for (Button* button : goVipBt) button->interactable = interactable;
}

void UISpecialEventProgressPanelVip::ClearUI() {
    for (const auto& [position, step] : std::exchange(vipSteps_, {})) step->Owner().DestroyNow();
}

void UISpecialEventProgressPanelVip::SetupVipProgressBar() {
    constexpr float kGap = 5;
    if (!activeEvent || !activeEvent->thisEvent) {
        Log::Error("activeEvent or activeEvent.thisEvent is null, prevent from crashing...");
        Log::Error(Str("activeEvent null => ", activeEvent ? "False" : "True"));
        if (activeEvent) Log::Error("activeEvent.thisEvent null => True");
        return;
    }

    const ActiveEventState& event = *activeEvent;
    const bool prev = usePrevProgress;
    float x = kGap;
    for (int i = 0; i < maxProgress; ++i) {
        const bool pays = hasVipPass ? event.StageHasAnyVipPrize(i, prev) : event.StageHasAnyVipPrizeDefault(i, prev);
        const bool hasPaid =
            hasVipPass && i < PositionOf(*currentProgressState) && event.StageHasAnyVipPrizePrevious(i, prev);
        if (!pays && !hasPaid) {
            x += RectTransform::Of(progressItem->Owner())->Width() + kGap;
            continue;
        }
        SceneObject& step = *World::Clone(vipPrizeProgressItem->Owner(), &vipProgressBar->Owner());
        step.SetName(Str("VipStep", i + 1));
        step.SetActive(true);
        const float side = i == maxProgress - 1 ? bigRewardSize : smallRewardSize;
        const bool isLinked = IsPrizeStage(i);
        RectTransform::Of(step)->SetSizeDelta({side, side});
        RectTransform::Of(step)->SetAnchoredPosition(
            isLinked ? RectTransform::Of(progressItemsList[i]->Owner())->AnchoredPosition() : Vector2{x + side / 2, 0});
        vipSteps_[i] = step.Get<SpecialEventProgressVipPrizeUI>();
        vipSteps_[i]->Setup(hasPaid ? event.GetVipRewardsPrev(i, prev) : event.GetVipRewards(i, prev), !hasVipPass,
                            isLinked);
        x += side + kGap;
    }
}

void UISpecialEventProgressPanelVip::SetGfxForVip() {
    for (Text* label : {winsText, maxProgressText}) {
        label->SetColor(vipTextColor);
        label->SetOutlineColor(vipTextColorOutline);
    }
    vipBarBg->SetColor(vipBarVipBgColor);
    GildSteps();
}

void UISpecialEventProgressPanelVip::GildSteps() {
    for (int i = 0; i < std::ssize(progressItemsList); ++i) {
        SpecialEventProgressUI& step = *progressItemsList[i];
        const bool isPrize = step.Get<SpecialEventProgressPrizeUI>();
        if (step.placeholder) step.placeholder->SetColor(vipProgressPlaceholderColor);
        step.active->SetColor(isPrize ? Color::White() : vipProgressActiveColor);
        if (isPrize) step.active->SetSprite(SpriteDatabase::GetResource("sp_prizeGold"));
        if (i < PositionOf(*currentProgressState)) MarkAsVip(step);
    }
}

void UISpecialEventProgressPanelVip::MarkAsVip(const SpecialEventProgressUI& step) {
    Show(step.activeVip, true);
    Show(step.activeNormal, false);
}

void UISpecialEventProgressPanelVip::SetForMatchmaking() {
    tfVipBonus->SetText(Translate("vip_bonus_label"));
    Show(tfVipBonus, true);
    Show(vipBtGo, false);
    animateLifes = animateVipPrizes = false;
}

// ---- Progress

void UISpecialEventProgressPanelVip::ToggleProgress() {
    if (!currentProgressState || currentProgressState->currentStageId == 0) return;
    UISpecialEventProgressPanel::ToggleProgress();
    if (!hasVipPass) return;
    for (const auto& [position, step] : vipSteps_) ShowStepState(*step->anim, position);
}

// Unlike the base class, this doesn't change the event's own record.
void UISpecialEventProgressPanelVip::AnimateProgressToState(const ActiveEventProgress& nextProgressState, float delay) {
    AnimateProgressRoutine = StartRoutine(AnimateProgress(*currentProgressState, nextProgressState, delay));
    currentProgressState = std::make_shared<ActiveEventProgress>(nextProgressState);
}

void UISpecialEventProgressPanelVip::OnStepActivated(int position) {
    if (hasVipPass) MarkAsVip(*progressItemsList[position]);
    if (const auto step = vipSteps_.find(position); step != vipSteps_.end()) step->second->anim->Play("activating");
}

// ---- Buying the pass

void UISpecialEventProgressPanelVip::TriggerVipAnimation() {
    hasVipPass = true;
    if (Owner().IsActive()) StartRoutine(Unlock());
}

Routine UISpecialEventProgressPanelVip::Unlock() {
    const float length = Get<ClipPlayer>()->Find("SPProgress@Vip")->Length();
    co_await Seconds(0.2);
    UISound::Play("vip_pass_change_color");
    PlayAnimation("SPProgress@Vip");
    co_await Seconds(0.7);
    UISound::Play("vip_pass_bounce");
    co_await Seconds(0.5);
    SetGfxForVip();
    co_await Seconds(0.3);
    UISound::Play("vip_pass_infinity");
    if (const float rest = length - 0.3f - 0.5f; rest > 0.05f) co_await Seconds(rest);

    for (const auto& [position, step] : vipSteps_) {
        if (position < PositionOf(*currentProgressState))
            step->UnlockCollectAnim();
        else
            step->UnlockAnim();
    }
    co_await Seconds(0.25);
    UISound::Play("vip_pass_unlock");
}

// ---- Without the pass

// Counts a pause down. When it ends, starts the next one and returns true.
static bool IdlePauseEnds(float& remaining, float base, float spread) {
    if (remaining > 0) {
        remaining -= TimeManager::deltaTime();
        return false;
    }
    remaining = base + Random::Shared().Range(0.0f, spread);
    return true;
}

void UISpecialEventProgressPanelVip::OnFrame() {
    if (hasVipPass || !currentProgressState) return;
    if (animateLifes && IdlePauseEnds(remainingLifeTime_, baseTimeBetweenLifeAnimation, randomTimeBetweenLifeAnimation))
        StartRoutine(BounceLives());
    if (animateVipPrizes && !vipSteps_.empty() &&
        IdlePauseEnds(remainingPrizeTime_, baseTimeBetweenPrizeAnimation, randomTimeBetweenPrizeAnimation))
        std::next(vipSteps_.begin(), Random::Shared().Range(0, static_cast<int>(vipSteps_.size())))
            ->second->anim->Play("shake", 0, 0);
    if (Input::DeveloperKeyWentDown('a')) TriggerVipAnimation();
}

Routine UISpecialEventProgressPanelVip::BounceLives() {
    for (size_t life = currentProgressState->lifesRemaining; life-- > 0;) {
        if (life >= lifeItemsList.size()) continue;
        lifeItemsList[life]->Play("life_bounce", 0, 0);
        co_await Seconds(waitTimeBetweenSingleAnimation);
    }
}

void UISpecialEventProgressPanelVip::AnimateVipBt() {
    if (pulseEffect) pulseEffect->StartAnimation();
}

void UISpecialEventProgressPanelVip::Signal_OnVipRelease() {
    HandleVipButtonRelease(VazizoAnalyticsEvents::VipPassPlacement::TournamentTrack);
}

void UISpecialEventProgressPanelVip::Signal_OnMoreLivesVipRelease() {
    HandleVipButtonRelease(VazizoAnalyticsEvents::VipPassPlacement::GetAdditionalAttempts);
}

void UISpecialEventProgressPanelVip::HandleVipButtonRelease(VazizoAnalyticsEvents::VipPassPlacement placement) const {
    if (!Press(Gate::Inputs, "") || PlayerHoldsPass()) return;
    *VipTournamentHandler::fromRewardPage = UIRoot::Instance()->RewardPage.IsActive();
    VazizoAnalyticsEvents::Instance()->SetVipPassPurchasePlacement(placement);
    UIRoot::Instance()->ShowBecomeVipPanel();
}

void UISpecialEventProgressPanelVip::Signal_OnInfoRelease() {
    const UIPage* page = UIManager::Get()->ActivePage();
    if (page && page->Get<UIWCProgressPage>() && Press(Gate::Inputs)) UIManager::Get()->PushPopup("wcInfoPopup");
}
