#include "progression/achievements/UIAchievementItem.h"

#include <algorithm>

#include "app/Translate.h"
#include "economy/currency/UICoinsFeedback.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/achievements/AchievementsManager.h"
#include "ui/Show.h"
#include "ui/UISound.h"
#include "ui/widgets/UIBar.h"
#include "ui/widgets/UIIconGroup.h"

DESCRIBE_RECORD(UIAchievementItem::IconColorSet) {
    FIELDS(icon, color, effect);
}

DESCRIBE(UIAchievementItem) {
    FIELDS(TitleText, DescText, DescSingleText, StatusText, tfRewardAmount, StatusBar, CupIcon, RewardIcon,
           cupAnimation, cupIconColorSets, IconGroup, WithProgress, Single, Completed, NotCompleted, softCurrencyIcon,
           hardCurrencyIcon, collectButton, collectLoading);
    METHODS(OnAchievementClaimFailed, Signal_OnCollectRelease, Signal_OnCheatRelease);
    type.Needs<engine::Animator>();
}

void UIAchievementItem::Setup(std::shared_ptr<Achievement> achievement, bool otherUserData) {
    Empty();
    achievement_ = std::move(achievement);
    otherUserData_ = otherUserData;
    achievement_->OnAchievementCompleted.Add(this, &UIAchievementItem::OnCompleted);
    achievement_->OnRewardCollected.Add(this, &UIAchievementItem::OnRewardCollected);
    Refresh(false, false);
}

void UIAchievementItem::Empty() {
    collecting_.Stop();
    if (!achievement_) return;
    achievement_->OnAchievementCompleted.Remove(this);
    achievement_->OnRewardCollected.Remove(this);
    achievement_.reset();
}

// --- What it shows

void UIAchievementItem::Refresh(bool instantiateFxes, bool animationAtStart) {
    if (!achievement_) return;
    const bool isCompleted = achievement_->GetIsCompletedUI(otherUserData_);
    Show(Completed, isCompleted);
    Show(NotCompleted, !isCompleted && !otherUserData_);
    TitleText->SetText(Translate(achievement_->TagTitle));
    ShowProgress();
    IconGroup->Setup(achievement_->GetMaxLevel() - 1, achievement_->GetLevelUI(otherUserData_) + 1);
    ShowCup(instantiateFxes, animationAtStart);
    ShowReward();
}

void UIAchievementItem::ShowProgress() {
    const Achievement& goal = *achievement_;
    const int objective = goal.GetObjectiveForThisLevelUI(otherUserData_), step = goal.GetLocalStepUI();
    const bool hasBar = goal.progressBar && !otherUserData_ && !(goal.GetIsWithProgress() && objective <= 1) &&
                        !goal.GetIsCompletedUI(false);
    Show(WithProgress, hasBar);
    Show(Single, !hasBar);
    (hasBar ? DescText : DescSingleText)->SetText(goal.Description(objective));
    if (!hasBar) return;
    StatusText->SetText(engine::Str(std::min(step, objective), "/", objective));
    StatusBar->Init(static_cast<float>(std::min(step, objective)), static_cast<float>(objective));
    StatusBar->Get<engine::CanvasGroup>()->SetAlpha(step < 1 ? 0.5f : 1);
}

void UIAchievementItem::ShowCup(bool withEffect, bool animated) {
    const size_t collected = static_cast<size_t>(achievement_->GetLevelUI(otherUserData_) + 1);
    const IconColorSet& look = cupIconColorSets.at(std::min(collected, cupIconColorSets.size() - 1));
    CupIcon->SetSprite(look.icon);
    CupIcon->SetColor(look.color);
    if (effect_) effect_->Destroy();
    if (withEffect && look.effect) effect_ = engine::World::Clone(*look.effect, &CupIcon->Owner());
    if (!Owner().IsActive()) return;
    cupAnimation->Stop();
    if (animated)
        cupAnimation->Play();
    else
        cupAnimation->Sample("UIAchievementItem@CupAnim", 1);
}

void UIAchievementItem::ShowReward() {
    ShowNumber(tfRewardAmount, achievement_->GetThisLevelRewardAmountUI(otherUserData_));
    const bool isCash = achievement_->GetThisLevelRewardIsHardCurrencyUI(otherUserData_);
    RewardIcon->SetSprite(isCash ? hardCurrencyIcon : softCurrencyIcon);
    Get<engine::Animator>()->Play(achievement_->GetIsCollectable(otherUserData_) ? "CollectState" : "ShowReward", 0, 0);
    collectButton->interactable = !otherUserData_;
    Show(collectLoading, false);
}

void UIAchievementItem::OnCompleted() {
    if (collectButton->interactable) Refresh(false, false);
}

// --- Collecting

void UIAchievementItem::Signal_OnCollectRelease() {
    if (!achievement_ || otherUserData_ || !achievement_->GetIsCollectable(false)) return;
    collectButton->interactable = false;
    Show(collectLoading, true);
    UISound::Play("menu_button_collect");
    achievement_->ManageCollect();
}

void UIAchievementItem::OnAchievementClaimFailed(int levelId) {
    if (achievement_ && std::ranges::count(achievement_->LevelIds, levelId) > 0) Refresh(false, false);
}

void UIAchievementItem::OnRewardCollected(const Achievement::AchiReward& reward) {
    collectButton->interactable = false;
    Show(collectLoading, false);
    collecting_.Stop();
    if (Owner().IsActive()) collecting_ = StartRoutine(AnimateCollect(reward));
}

engine::Routine UIAchievementItem::AnimateCollect(Achievement::AchiReward reward) {
    constexpr int kMostIcons = 6;
    UICoinsFeedback& flyers = *UICoinsFeedback::Instance();
    if (reward.isHardCurrency)
        flyers.SpawnCash(std::min(reward.amount, kMostIcons), RewardIcon->Owner().Position(), 0.1f);
    else
        flyers.SpawnCoins(kMostIcons, RewardIcon->Owner().Position(), 0.1f);
    co_await engine::RealSeconds(0.5);
    const int arrangement = achievement_->GetMaxLevel() - 1, level = achievement_->LocalCollected();
    IconGroup->Setup(arrangement, level + 1);
    if (arrangement < std::ssize(IconGroup->iconSets)) IconGroup->StartAnimation(arrangement, level);
    co_await engine::RealSeconds(0.5);
    Refresh(true, true);
    UISound::Play("menu_achievement_cup");
    co_await engine::RealSeconds(1);
    if (effect_) effect_->Destroy();
}

void UIAchievementItem::Signal_OnCheatRelease() {
    if (!achievement_ || achievement_->IsCompleted()) return;
    const int missing = achievement_->GetObjectiveForThisLevel() - achievement_->LocalStep();
    AchievementsManager::Instance()->AchievementUpdate(achievement_->ID, missing);
}
