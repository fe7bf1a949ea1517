#include "events/league/UIWCEndRewardPage.h"

#include "app/HeldMoney.h"
#include "app/UserPlayerPrefsHandler.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/storage/Settings.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/EventWidgets.h"
#include "events/league/UIWCBufferRewardPage.h"
#include "events/league/WclCountryRankPanel.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "net/ServerConnection.h"
#include "protocol/leaderboard_award.h"
#include "protocol/leaderboard_country_entry.h"
#include "protocol/seasonal_leaderboard_result.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE_RECORD(UIWCEndRewardPage::Top3Info) {
    FIELDS(flag, countryName);
}

DESCRIBE(UIWCEndRewardPage, UIWCResultsPage) {
    FIELDS(top3, rankPanel, leaderboardContainer, rewardContainer, bottomTextContainer, countdownContainer,
           noWaitContainer, wonAmount, bottomText, currencyIcon, cashSprite, coinSprite, collectButton, countdown);
    FIELDS(downfallPlaceholder, fireworksEffect, collectEffect);
    METHODS(Signal_OnBackRelease, Signal_OnCollectRelease);
}

// --- Showing and hiding

void UIWCEndRewardPage::OnCreate() {
    countdown->OnCountdownEnded.Add(this, &UIWCEndRewardPage::Signal_OnBackRelease);
}

void UIWCEndRewardPage::Signal_OnShow() {
    WclManager& manager = *WclManager::Get();
    canGoBack_ = false;
    manager.ToggleUpdateGraphic(true, false);
    manager.OnLeaderboardUpdate.Remove(this);
    manager.OnLeaderboardUpdate.Add(this, &UIWCEndRewardPage::OnLeaderboardUpdate);
    if (engine::Settings& settings = engine::Settings::Shared();
        settings.Has(UIWCBufferRewardPage::RANDOM_TIMER_PREF_NAME)) {
        settings.Delete(UIWCBufferRewardPage::RANDOM_TIMER_PREF_NAME);
        settings.Save();
    }

    PlayEntrance();
    backButtonSlide->ResetPosition(true);
    TakeEvent();
    ShowEvent();
    StartDownfall();
    AskForResults();
    Show(rankPanel, true);
    UIRoot::SetInputsEnabled(true);
    league::ShowVipBackground(league::EndedOrActiveEvent());
}

void UIWCEndRewardPage::TakeEvent() {
    SpecialEventsManager& events = *SpecialEventsManager::Get();
    std::shared_ptr<SpecialEventDataSO> design;
    if (!visibleEvent) visibleEvent = league::EndedOrActiveEvent();
    if (const league::Description ended = league::EndedEvent()) {
        listenedEventId_ = ended->id;
        design = events.GetEventRamData(ended->id, this).data;
    } else if ((activeEvent_ = events.GetActiveEvent())) {
        design = events.GetEventRamData(activeEvent_->thisEventId);
    }
    if (design) ApplyDesign(*design);
}

void UIWCEndRewardPage::StopListeningToEvent() {
    SpecialEventsManager* events = SpecialEventsManager::Get();
    if (events && listenedEventId_ != -1) events->RemoveEventRamData(std::exchange(listenedEventId_, -1), this);
}

void UIWCEndRewardPage::Signal_OnHide() {
    StopListeningToEvent();
    WclManager::Get()->OnLeaderboardUpdate.Remove(this);
    GiveUpRequest();
    award_.reset();
}

void UIWCEndRewardPage::OnDisable() {
    UIWCResultsPage::OnDisable();
    leaderboardsRequestOngoingTimer_ = rewardRequestOngoingTimer_ = -1;
    RemoveEffects();
}

void UIWCEndRewardPage::Signal_OnBackRelease() {
    if (award_) return Signal_OnCollectRelease();
    if (!canGoBack_ || !Press(Gate::Inputs, "")) return;
    StopSounds();
    GoHome(this);
}

// --- The event's look

void UIWCEndRewardPage::OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> data) {
    if (visibleEvent && eventId == visibleEvent->id) ApplyDesign(*data);
}

void UIWCEndRewardPage::ApplyDesign(const SpecialEventDataSO& design) {
    UIWCResultsPage::ApplyDesign(design);
    events::ColorValues(design, countdown);
}

void UIWCEndRewardPage::OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) {
    UIWCResultsPage::OnExtraDataLoaded(packageName, data);
    if (packageName != ExpectedPackage() || !Owner().IsActive()) return;
    StartFireworksUnlessSeen();
    StartDownfall();
}

void UIWCEndRewardPage::ShowExtraData(const league::ExtraData& data) {
    UIWCResultsPage::ShowExtraData(data);
    extraDataSo_ = data;
    bottomText->SetText(league::TextOf(*data, "next_event_text"));
}

// --- Asking the server

void UIWCEndRewardPage::AskForResults() {
    DisableAll();
    leaderboardsRequestOngoingTimer_ = 0;
    updateRequested_ = true;
    hasAskedAgain_ = false;
    WclManager::Get()->OnRequestLeaderboardUpdate();
    requestAwardPending_ = *SendServerRequest && !*AwardConsumed;
    if (requestAwardPending_) *SendServerRequest = false;
}

void UIWCEndRewardPage::OnFrame() {
    constexpr float kAskAgain = 6, kGiveUp = 10;
    for (float* timer : {&leaderboardsRequestOngoingTimer_, &rewardRequestOngoingTimer_})
        if (*timer >= 0) *timer += engine::Time::Delta();
    if (leaderboardsRequestOngoingTimer_ > kAskAgain && !std::exchange(hasAskedAgain_, true))
        WclManager::Get()->OnRequestLeaderboardUpdate();
    if (leaderboardsRequestOngoingTimer_ > kGiveUp || rewardRequestOngoingTimer_ > kGiveUp) StopWaiting();
}

// If the server hasn't answered about the award, the next visit asks again.
void UIWCEndRewardPage::GiveUpRequest() {
    if (std::exchange(requestAwardPending_, false) || rewardRequestOngoingTimer_ >= 0) *SendServerRequest = true;
    rewardRequestOngoingTimer_ = -1;
}

// The page shows what is known.
void UIWCEndRewardPage::StopWaiting() {
    GiveUpRequest();
    ShowResults();
}

void UIWCEndRewardPage::OnLeaderboardUpdate() {
    if (Owner().IsActive() && updateRequested_) ShowResults();
}

void UIWCEndRewardPage::ShowResults() {
    updateRequested_ = false;
    leaderboardsRequestOngoingTimer_ = -1;
    ShowTopThree();
    SetupUser();
    prizeAmount_ = WclManager::Get()->GetRewardPrize();
    isCash_ = WclManager::Get()->GetRewardIsCash();
    const bool hasNext = activeEvent_ && activeEvent_->secsToStart > 0;
    Show(countdownContainer, hasNext);
    Show(noWaitContainer, !hasNext);
    if (hasNext) countdown->SetRemainigTime(activeEvent_->secsToStart);

    if (std::exchange(requestAwardPending_, false)) {
        rewardRequestOngoingTimer_ = 0;
        ServerConnection::Instance()->SpecialEventAwardRequest();
        *SendServerRequest = false;
    } else if (std::exchange(*AwardReceived, false)) {
        *AwardConsumed = true;
        ShowWithCollect(std::exchange(WclManager::Get()->heldAward, {}));
    } else {
        ShowWithoutCollect();
    }
}

void UIWCEndRewardPage::OnRewardResponse(const vazizo::seasonal_leaderboard_result& result) {
    if (*AwardConsumed && rewardRequestOngoingTimer_ < 0) return;  // the same answer again
    *AwardReceived = false;
    *AwardConsumed = true;
    rewardRequestOngoingTimer_ = leaderboardsRequestOngoingTimer_ = -1;
    updateRequested_ = requestAwardPending_ = false;
    if (!result.award) return ShowWithoutCollect();
    prizeAmount_ = league::Counted(result.award->amount);
    isCash_ = result.award->type == vazizo::leaderboard_award::result_type::cash;
    auto award = std::exchange(WclManager::Get()->heldAward, {});  // the login may have brought it too
    ShowWithCollect(award ? std::move(award) : std::make_shared<HeldMoney>(isCash_, prizeAmount_));
}

// --- The two layouts

void UIWCEndRewardPage::ShowTopThree() {
    const WclManager& manager = *WclManager::Get();
    for (int place = 0; place < std::ssize(top3); ++place) {
        const auto country = manager.GetLeadearboardCountryAt(place);
        if (!country) break;
        const std::string code = country->country_code.value_or("");
        if (place == 0) winningCountry_ = code;
        league::ShowFlag(top3[place].flag, code);
        ShowText(top3[place].countryName, league::CountryName(code));
    }
}

void UIWCEndRewardPage::ShowWithCollect(std::shared_ptr<HeldMoney> award) {
    award_ = award ? std::move(award) : std::make_shared<HeldMoney>(isCash_, 0);  // 0: the balance includes it already
    canGoBack_ = false;
    ActivateAll();
    ConfigureWithCollect();
    RefreshReward();
    Slide(false);
    StartFireworks();
}

void UIWCEndRewardPage::ShowWithoutCollect() {
    award_.reset();
    canGoBack_ = true;
    ActivateAll();
    ConfigureWithoutCollect();
    StartDownfall();
    StartFireworksUnlessSeen();
    Slide(false);
}

void UIWCEndRewardPage::ShowCollectParts(bool shown) const {
    Show(rewardContainer, shown);
    Show(leaderboardContainer, !shown);
    Show(bottomTextContainer, !shown);
}

void UIWCEndRewardPage::ConfigureWithCollect() {
    ShowCollectParts(true);
    ShowLargeLogo(true);
}

void UIWCEndRewardPage::ConfigureWithoutCollect() {
    ShowCollectParts(false);
    UIWCResultsPage::ConfigureWithoutCollect();
}

void UIWCEndRewardPage::RefreshReward() {
    currencyIcon->SetSprite(isCash_ ? cashSprite : coinSprite);
    currencyIcon->SetColor(engine::Color::White());
    ShowNumber(wonAmount, prizeAmount_);
    collectButton->interactable = true;
    if (collectFx_) collectFx_->Stop();
}

// --- Collecting

void UIWCEndRewardPage::Signal_OnCollectRelease() {
    if (!award_ || !Press(Gate::Inputs, "menu_button_collect")) return;
    canGoBack_ = true;
    collectButton->interactable = false;
    if (collectFx_)
        collectFx_->Play();
    else
        collectFx_ = PlayEffect(collectEffect, &collectButton->Owner());
    Collect();
    StopSounds();
    StartRoutine(SlideToTable());
}

void UIWCEndRewardPage::Collect() {
    UICoinsFeedback& flyers = *UICoinsFeedback::Instance();
    const engine::Vector3 from = currencyIcon->Owner().Position();
    isCash_ ? flyers.SpawnCash(3, from, 0.1f) : flyers.SpawnCoins(6, from, 0.1f);
    flyers.CollectedColor(currencyIcon);
    CurrencyBarManager::Get()->CurrencyBar()->SetLerpingHardCurrencyEnabled(isCash_);
    award_.reset();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
}

engine::Routine UIWCEndRewardPage::SlideToTable() {
    panelSlide->OnOutAnimationEndListeners.Remove(this);
    panelSlide->OnOutAnimationEndListeners.Add(this, &UIWCEndRewardPage::OnSlidOut);
    co_await engine::Seconds(1.5);
    Slide(true, true);
}

void UIWCEndRewardPage::OnSlidOut() {
    ConfigureWithoutCollect();
    panelSlide->OnOutAnimationEndListeners.Remove(this);
    RemoveEffect(fireworks_);
    RemoveEffect(cupEffect_);
    StartDownfall();
}

// --- Fireworks

void UIWCEndRewardPage::StartDownfall() {
    if (!extraDataSo_) return;
    if (!downfall_ && !winningCountry_.empty())
        downfall_ = PlayEffect(extraDataSo_->endPageDownfallEffect, downfallPlaceholder, WinnerColors());
    if (!cupEffect_) cupEffect_ = PlayEffect(extraDataSo_->endPageCupEffect, fireworksPlaceholder);
}

void UIWCEndRewardPage::StartFireworksUnlessSeen() {
    if (visibleEvent && !UserPlayerPrefsHandler::Get()->GetWorldChampionshipSawFireworks(visibleEvent->id))
        StartFireworks();
}

void UIWCEndRewardPage::StartFireworks() {
    if (!extraDataSo_) return;
    StopSounds();
    RemoveEffect(fireworks_);
    fireworks_ = PlayEffect(fireworksEffect, fireworksPlaceholder);
    if (fireworks_) StartRoutine(PlayFireworksSounds(fireworks_->duration, 0.6f));
    if (visibleEvent) UserPlayerPrefsHandler::Get()->SetWorldChampionshipSawFireworks(visibleEvent->id);
}

engine::Routine UIWCEndRewardPage::PlayFireworksSounds(float duration, float firstWait) {
    constexpr float kBurst = 2.7f;
    GameAudioManager& audio = *GameAudioManager::Instance();
    audio.PlaySound("menu_career_crowd");
    co_await engine::Seconds(firstWait);
    audio.PlaySound("menu_cup_fireworks");
    int burstsLeft = engine::CeilToInt(duration / kBurst) - 1;
    float untilBurst = kBurst;
    for (float elapsed = 0; elapsed <= duration; elapsed += engine::Time::Delta()) {
        if (untilBurst <= 0) {
            audio.StopSound("menu_career_fireworks");
            audio.PlaySound("menu_career_fireworks", --burstsLeft <= 0 ? 0.4f : 1.0f);
            untilBurst = kBurst;
        } else {
            untilBurst -= engine::Time::Delta();
        }
        co_await engine::NextFrame();
    }
    audio.PlaySound("menu_career_crowd");
}

void UIWCEndRewardPage::StopSounds() {
    StopAllRoutines();
    GameAudioManager::Instance()->StopSound("menu_career_fireworks");
}

void UIWCEndRewardPage::RemoveEffects() {
    for (auto* effect : {&fireworks_, &cupEffect_, &downfall_, &collectFx_}) RemoveEffect(*effect);
}
