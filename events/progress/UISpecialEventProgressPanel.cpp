#include "events/progress/UISpecialEventProgressPanel.h"

#include <algorithm>

#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/types.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/cups/CupSprite.h"
#include "events/cups/UISpecialEventCupCollectPopup.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "events/CustomViewManager.h"
#include "events/progress/SpecialEventProgressPrizeUI.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "ui/Show.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UISpecialEventProgressPanel) {
    FIELDS(progressBar, progressItem, prizeProgressItem, lifeItemTemplate, lifeItemContainer, currentProgressText,
           maxProgressText, winsText, bar, lostText);
    METHODS(Setup, ToggleParticle, StopOnGoingAnimation, RemoveLastLife, PlayAnimation);
}

static constexpr float kStepGap = 5;

static SceneObject& AddCopy(const SceneObject& original, SceneObject& parent) {
    SceneObject& copy = *World::Clone(original, &parent);
    copy.SetActive(true);
    return copy;
}

static void PlayAtOnce(Animator& animator, std::string_view state) {
    animator.Play(state);
    animator.Advance(0);
}

// --- Building

UISpecialEventProgressPanel* UISpecialEventProgressPanel::CreateIn(SceneObject& container) {
    const auto* original = SpecialEventsManager::Get()->GetProgressPanelTemplateForCurrentEvent();
    if (!original) return nullptr;
    SceneObject& panel = AddCopy(original->Owner(), container);
    panel.SetName("EventProgress");
    RectTransform::Of(panel)->SetAnchoredPosition({0, 0});
    return panel.Get<UISpecialEventProgressPanel>();
}

void UISpecialEventProgressPanel::Setup(bool usePrev, bool) {
    if (!TakeActiveEvent(usePrev)) return;
    ClearUIItems();
    SetupColors();
    SetupProgressBar();
    SetupLifes();
    ToggleProgress();
    ToggleLifes();
}

bool UISpecialEventProgressPanel::TakeActiveEvent(bool usePrev) {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    if (!events.ActiveDescription()) return false;
    usePrevProgress = usePrev;
    activeEvent = events.GetActiveEvent();
    so = events.GetEventRamData(activeEvent->thisEventId);
    soCup = events.GetCupRamData(activeEvent->thisEventId);
    stages = activeEvent->thisEvent->stages;
    currentProgressState = usePrev && activeEvent->previousProgress
                               ? activeEvent->previousProgress
                               : std::shared_ptr<ActiveEventProgress>(activeEvent, &activeEvent->currentProgress);
    maxLifes = activeEvent->thisEvent->numberOfLifes;
    maxProgress = static_cast<int>(stages.size());
    return true;
}

void UISpecialEventProgressPanel::ClearUIItems() {
    for (SpecialEventProgressUI* step : std::exchange(progressItemsList, {})) {
        if (auto* prize = step->Get<SpecialEventProgressPrizeUI>()) prize->KillCoroutines();
        step->Owner().DestroyNow();
    }
    for (Animator* life : std::exchange(lifeItemsList, {})) life->Owner().DestroyNow();
}

void UISpecialEventProgressPanel::SetupColors() {
    if (!so) return;
    bar->SetColor(so->ProgressBgColor);
    currentProgressText->SetColor(so->PanelText2Color);
    maxProgressText->SetColor(so->PanelText1Color);
    winsText->SetColor(so->PanelText1Color);
    winsText->SetText(Translate("special_event_wins"));
}

bool UISpecialEventProgressPanel::IsPrizeStage(int position) const {
    return activeEvent->StageHasAnyPrize(position, usePrevProgress);
}

float UISpecialEventProgressPanel::PrizeStepSize(int position) const {
    return position == maxProgress - 1 ? bigCircleSize : smallCircleSize;
}

// The plain steps share the width that the prize steps leave.
float UISpecialEventProgressPanel::PlainStepWidth() const {
    float room = progressBar->Width() - kStepGap * maxProgress - (IsPrizeStage(maxProgress - 1) ? 0 : kStepGap);
    int plainSteps = 0;
    for (int i = 0; i < maxProgress; ++i) {
        if (IsPrizeStage(i))
            room -= PrizeStepSize(i);
        else
            ++plainSteps;
    }
    return room / std::max(plainSteps, 1);
}

void UISpecialEventProgressPanel::SetupProgressBar() {
    const float plainWidth = PlainStepWidth();
    float x = kStepGap;
    for (int i = 0; i < maxProgress; ++i) {
        const bool pays = IsPrizeStage(i);
        SpecialEventProgressUI& step = pays ? AddPrizeStep(i) : AddPlainStep();
        step.Owner().SetName(Str("Step", i + 1));
        RectTransform& place = *RectTransform::Of(step.Owner());
        const float width = pays ? PrizeStepSize(i) : plainWidth;
        place.SetSizeDelta({width, pays ? width : place.SizeDeltaY()});
        place.SetAnchoredPosition({x + width / 2, 0});
        if (so && step.placeholder) step.placeholder->SetColor(so->ProgressPlaceholderColor);
        if (so) step.active->SetColor(so->ProgressActiveColor);
        progressItemsList.push_back(&step);
        x += width + kStepGap;
    }
}

SpecialEventProgressUI& UISpecialEventProgressPanel::AddPrizeStep(int position) {
    auto& step = *AddCopy(prizeProgressItem->Owner(), progressBar->Owner()).Get<SpecialEventProgressPrizeUI>();
    step.Setup(
        soCup ? soCup->cupSpriteTemplate.Get() : nullptr, so ? so->logoLayout.Get() : nullptr,
        static_cast<int>(stages[position]->cup) - 1, activeEvent->GetRewards(position, usePrevProgress), so,
        stages[position]->cup != SpecialEventCup::None && activeEvent->ShouldReceiveCup(position, usePrevProgress));
    if (so) step.bg->SetColor(so->ProgressBgColor);
    return step;
}

SpecialEventProgressUI& UISpecialEventProgressPanel::AddPlainStep() {
    auto& step = *AddCopy(progressItem->Owner(), progressBar->Owner()).Get<SpecialEventProgressUI>();
    step.Owner().SetAsFirstSibling();
    Show(step.activeVip, false);
    Show(step.activeNormal, true);
    return step;
}

void UISpecialEventProgressPanel::SetupLifes() {
    if (!lifeItemsList.empty()) return;
    for (int i = 0; i < maxLifes; ++i) {
        SceneObject& life = AddCopy(*lifeItemTemplate, *lifeItemContainer);
        life.SetName(Str("Life", i + 1));
        lifeItemsList.push_back(life.Get<Animator>());
    }
}

// --- Showing

int UISpecialEventProgressPanel::PositionOf(const ActiveEventProgress& progress) const {
    const auto stage = activeEvent->thisEvent->GetStageById(progress.currentStageId);
    return stage ? stage->stagePosition : 0;
}

void UISpecialEventProgressPanel::ShowStepState(Animator& step, int position) const {
    constexpr float kFadeSeconds = 0.5f;
    const int won = PositionOf(*currentProgressState);
    PlayAtOnce(step, position < won ? "active" : "deactive");
    if (position == won && !usePrevProgress) step.CrossFadeIn("next", kFadeSeconds);
}

void UISpecialEventProgressPanel::ToggleProgress() {
    if (!currentProgressState || currentProgressState->currentStageId == 0) return;
    currentProgressText->SetText(Str(" ", PositionOf(*currentProgressState)));
    maxProgressText->SetText(Str("/", maxProgress));
    for (int i = 0; i < std::ssize(progressItemsList); ++i) ShowStepState(*progressItemsList[i]->anim, i);
}

void UISpecialEventProgressPanel::ToggleLifes() {
    for (size_t i = 0; i < lifeItemsList.size(); ++i)
        PlayAtOnce(*lifeItemsList[i], i < currentProgressState->lifesRemaining ? "active" : "deactive");
}

void UISpecialEventProgressPanel::ToggleParticle(bool value) {
    for (SpecialEventProgressUI* step : progressItemsList)
        if (auto* prize = step->Get<SpecialEventProgressPrizeUI>()) prize->ToggleParticles(value);
}

void UISpecialEventProgressPanel::RemoveLastLife() {
    if (maxLifes >= 1 && maxLifes <= std::ssize(lifeItemsList)) lifeItemsList[maxLifes - 1]->Play("life_removing");
}

void UISpecialEventProgressPanel::PlayAnimation(const std::string& animName) {
    Get<ClipPlayer>()->Play(animName);
}

// --- Progress animation

void UISpecialEventProgressPanel::AnimateProgressToState(const ActiveEventProgress& nextProgressState, float delay) {
    AnimateProgressRoutine = StartRoutine(AnimateProgress(*currentProgressState, nextProgressState, delay));
    currentProgressState->SetData(nextProgressState);
}

bool UISpecialEventProgressPanel::StopOnGoingAnimation() {
    if (!AnimateProgressRoutine.IsRunning()) return false;
    AnimateProgressRoutine.Stop();
    Setup(false, true);
    return true;
}

Routine UISpecialEventProgressPanel::AnimateProgress(ActiveEventProgress prev, ActiveEventProgress next, float delay) {
    GameAudioManager& audio = *GameAudioManager::Instance();
    co_await Seconds(delay);

    for (size_t lifes = std::min<size_t>(prev.lifesRemaining, lifeItemsList.size()); lifes > next.lifesRemaining;) {
        lifeItemsList[--lifes]->Play("deactivating");
        audio.PlaySound("menu_labelplayer_fadein", 1.2f);
        co_await Seconds(0.6);
    }

    bool shouldReset = true;
    const bool lostLife = prev.lifesRemaining > next.lifesRemaining;
    for (int i = PositionOf(prev); !lostLife && i < PositionOf(next); ++i) {
        const bool pays = progressItemsList[i]->Get<SpecialEventProgressPrizeUI>();
        progressItemsList[i]->anim->Play("activating");
        OnStepActivated(i);
        audio.PlaySound("menu_cup_bar_won");
        if (pays) audio.PlaySoundDelayed("menu_rew_questionmark_bag", 1);
        co_await Seconds(0.4);
        currentProgressText->SetText(Str(" ", i + 1));
        co_await Seconds(pays ? 0.8 : 0.4);
        if (pays && (activeEvent->lastCupReward || activeEvent->IsEndless()) && HandOverRewards(i)) shouldReset = false;
    }
    if (const auto event = SpecialEventsManager::Get()->GetActiveEvent(); event && shouldReset)
        event->ResetWasPlayingState();
}

bool UISpecialEventProgressPanel::HandOverRewards(int position) {
    const SpecialEventRewards rewards = activeEvent->GetRewards(position, true).value_or(SpecialEventRewards());
    OnRewardsWon->Invoke(rewards);

    const bool collects = so && so->showCollectPopup;
    if (collects) {
        *UISpecialEventCupCollectPopup::stageDescription = stages[position];
        *UIRewardPage::CanUnloadBundles = false;
        const std::string popup =
            CustomViewManager::Get()->GetSpecialEventCollectPopupName(activeEvent->thisEvent->customEventTag);
        if (!popup.empty()) UIManager::Get()->PushPopup(popup);
    }
    UIRoot::Instance()->SpecialEventCupReward->SetData(
        activeEvent->lastCupReward.value_or(std::vector<BagsProduct>()), stages[position]->cup,
        activeEvent->ShouldReceiveCup(position, usePrevProgress), rewards, activeEvent->lastVipReward);
    if (collects) return true;

    AssetBundleDownloadsManager::ResumeAssetBundles();
    UIManager::Get()->GoToPage("SpecialEventCupRewardPage");
    *UIShopPopup::SelectedBagCategory = BagCategory::premium;
    GameManager::Instance()->OnChangingToPage("OpenBagPage", false);
    return false;
}
