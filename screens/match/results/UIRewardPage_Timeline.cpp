// The order in which the results are presented: winner, coins, experience, level, bag, buttons.
#include <algorithm>

#include "app/GameManager.h"
#include "app/opponent/BotProfileCreator.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "career/tiers/TierData.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/timedbags/TimedBag.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "screens/match/MatchFacts.h"
#include "screens/match/results/UIRewardBag.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/match/UIMatchCard.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

static constexpr float EXP_BAR_WHOLE_FILL_TIME = 4, EXP_BAR_MIN_FILL_TIME = 0.7f;  // seconds

// Returns whether the scheduled time has come, and clears it then.
static bool TakeIfDue(double& time, double now) {
    if (time < 0 || now < time) return false;
    time = -1;
    return true;
}

// Whether a panel covers the page (lives, opponent's profile). A new level or a bag would appear behind it.
static bool IsCovered() {
    return UIRoot::Instance()->GetFrontPanel(true);
}

void UIRewardPage::OnFrame() {
    if (TakeIfDue(startGameplayTimer_, engine::Time::UnscaledNow())) return StartMiniGame();
    UpdateEventEnd();
    UpdateWinner();
    if (!feeDone_) {
        UpdateFee();
    } else if (!IsCovered() && !UpdateLevelUp() && IsLevelUpOver()) {
        if (!showBagDone_ && !showBagStarted_) StartBagStep();
        if (showBagDone_ && !showShareBtnsDone_) ShowEndButtons();
    }
    if (rematchInsufficientFounds_ && !UIManager::Get()->FrontPopup()) Signal_OnRematchRelease();  // back from the shop
}

// --- The winner

void UIRewardPage::UpdateWinner() {
    if (TakeIfDue(winnerAnimTimer_, engine::Time::UnscaledNow())) {
        Show(winnerPlayerAnimation, false);
        Show(winnerOpponentAnimation, false);
    }
    if (TakeIfDue(winnerFxTimer_, TimeManager::time() - winnerFx->duration)) winnerFx->Stop();
    opponentProfileButton->interactable = *BotProfileCreator::enableOpponentProfile;
    if (winnerDone_ || TimeManager::time() - enterTimer_ < 0.5f) return;

    winnerDone_ = true;
    GameAudioManager::Instance()->PlaySound(won_ ? "menu_winner_player" : "menu_winner_opponent");
    ShowMoods();
    if (won_) {
        Show(winnerFx, true);
        winnerFxTimer_ = TimeManager::time();
    } else if (isCareerSinglePlayer_) {
        return;  // nobody has won
    }
    engine::ClipPlayer& sign = won_ ? *winnerPlayerAnimation : *winnerOpponentAnimation;
    engine::ClipPlayer& rays = won_ ? *winnerRaysPlayerAnimation : *winnerRaysOpponentAnimation;
    Replay(sign);
    winnerAnimTimer_ = engine::Time::UnscaledNow() + sign.Find()->Length();
    Replay(rays);
    rays.CrossFade("fx_rays_loop", 1.5f);
}

void UIRewardPage::ShowMoods() const {
    UI3DManager::Get()->PlayAnimation(won_ ? "player_wins" : "player_loses");
}

void UIRewardPage::Replay(engine::ClipPlayer& clips, float speed) {
    Show(&clips, true);
    clips.Stop();
    clips.Find()->speed = speed;
    clips.Play();
    clips.Sample();
}

// --- The jackpot flies to the winner

void UIRewardPage::UpdateFee() {
    constexpr float kFlight = 1.5f;  // seconds
    const double now = TimeManager::time();
    UICurrencyBar& bar = *CurrencyBarManager::Get()->CurrencyBar();
    coinsAnim->startPos = coinsIco->Position();
    coinsAnim->endPos = (won_ ? playerCard : opponentCard)->avatarImage->Owner().Position();
    if (feeTimer_ < 0) {
        if (now - enterTimer_ < 1) return;
        feeTimer_ = now;
        coinsAnim->StartSpawn();
        GameAudioManager::Instance()->PlaySound("menu_money_out", 1, true);
        if (won_) bar.StartSoftCurrencyAnim();
    }
    const float share = engine::Clamp01((now - feeTimer_) / kFlight);
    const auto prize = static_cast<float>(MatchFacts::Prize(*tierData_));
    tfJackpot->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(engine::ToInt((1 - share) * prize)));
    if (won_ && !currencyBarEnabled_) bar.SetSoftCurrencyValue(cashOnEnter_ + engine::ToInt(share * prize));
    if (now - feeTimer_ > kFlight) EndFee();
}

void UIRewardPage::EndFee() {
    feeDone_ = true;
    coinsAnim->StopSpawn();
    GameAudioManager::Instance()->StopSound("menu_money_out");
    anim->SetBool("showMatchPoints", true);
    UICurrencyBar& bar = *CurrencyBarManager::Get()->CurrencyBar();
    bar.StopSoftCurrencyAnim();
    EnableCurrencyBar();
    // Cash may have been spent on lives. With a new level, its popup shows what is left, and the reward.
    if (!levelUp_) bar.UpdateInterfaceCurrency(false);
    if (expPoints_ <= 0 || returningFromShop_) return;
    GameAudioManager::Instance()->PlaySound("menu_xp");
    ShowExpFeedbacks();
    ScheduleLevelUp();
}

// --- Experience and the next level

void UIRewardPage::ScheduleLevelUp() {
    if (levelUp_) showLevelUpFlyerTime_ = TimeManager::time() + 0.9f;
}

bool UIRewardPage::UpdateLevelUp() {
    if (showLevelUpFlyerTime_ >= 0) {
        if (!expBarProgress_.IsRunning()) ShowExpFeedbacks();
        if (TakeIfDue(showLevelUpFlyerTime_, TimeManager::time())) {
            GameAudioManager::Instance()->PlaySound("menu_level_up");
            ShowAnew(flyerLevelUp);
            showLevelUpPopupTime_ = TimeManager::time() + 1.1f;
        }
        return true;
    }
    if (!IsLevelUpPopupDue() || TimeManager::time() <= showLevelUpPopupTime_) return false;
    levelUpPopupShown_ = true;
    UIRoot::Instance()->ShowLevelUpPopup(levelUpValue_);
    return true;
}

void UIRewardPage::InitializeExpBar() {
    SetExpBar(ExperienceShare(0));
}

void UIRewardPage::SetExpBar(float share) {
    expBarImage->Owner().SetLocalScale({share, 1, 1});
}

void UIRewardPage::ShowExpFeedbacks() {
    expBarProgress_.Stop();
    if (expBar->IsActive()) expBarProgress_ = StartRoutine(FillExperience());
}

engine::Routine UIRewardPage::FillExperience() {
    co_await engine::Seconds(0.1);
    flyerExp->FindBelow("tfValue")->Get<engine::Text>()->SetText("+" + Translate("reward_exp", expPoints_));
    ShowAnew(flyerExp);
    co_await FillExpBar(expOnEnter_, expAfter_);
    if (!levelUp_) co_return;
    while (!levelUpCompleted_) co_await engine::NextFrame();
    playerCard->SetLevel(PlayerData::Instance()->userData.Level());
    co_await FillExpBar(0, ExperienceShare(0));
}

engine::Routine UIRewardPage::FillExpBar(float from, float to) {
    const float seconds =
        std::clamp((to - from) * EXP_BAR_WHOLE_FILL_TIME, EXP_BAR_MIN_FILL_TIME, EXP_BAR_WHOLE_FILL_TIME);
    for (float step = 0; step < 1; step += engine::Time::Delta() / seconds) {
        SetExpBar(engine::Lerp(from, to, expBarCurve.At(step)));
        co_await engine::NextFrame();
    }
    SetExpBar(to);
}

// --- The bag and the buttons

void UIRewardPage::StartBagStep() {
    showBagStarted_ = true;
    const TimedBagManager& bags = *TimedBagManager::Get();
    auto onDone = [this] { showBagDone_ = true; };
    if (ExpectsOneMoreVictory())
        timedBag->ShowNoBagAnim("one_more_victory", onDone);
    else if (bags.WhouldWonTimedBag)
        timedBag->ShowNoBagAnim("bags_slots_full", onDone);
    else if (bags.lastBagWon)
        timedBag->ShowBagAnim(bags.lastBagWon->data->Category, levelUp_ ? 0.15f : 0.75f, onDone);
    else
        onDone();
}

void UIRewardPage::ShowEndButtons() {
    showShareBtnsDone_ = true;
    if (*GameManager::isInCareerMode || *GameManager::wasInCareerModeBefore) ShowCareerButton();
    if (IsEventProgressDue()) return PresentEventProgress();
    if (!isCareerSinglePlayer_) ShowRematch();
    ShowBackBtn();
}
