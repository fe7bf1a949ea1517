#include "events/league/UIWCBufferRewardPage.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/storage/Settings.h"
#include "events/ActiveEventState.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventDescription.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/text/MinutesCounter.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UIWCBufferRewardPage, UIWCResultsPage) {
    FIELDS(minutesCounter, downfallEffect);
    METHODS(Signal_OnBackRelease, SwitchToTrueEndPage, StartDownfall, SignalChange);
}

// Chosen at random once for a season: the end page deletes the setting.
static int ExtraSecondsToWait(const SpecialEventDescription& event) {
    engine::Settings& settings = engine::Settings::Shared();
    int seconds = settings.GetInt(UIWCBufferRewardPage::RANDOM_TIMER_PREF_NAME);
    if (seconds >= 1) return seconds;
    const int least = std::max(event.waitingResultsMinRandomTime, 30);
    seconds = engine::Random::Shared().Range(least, std::max(event.waitingResultsMaxRandomTime, least + 1));
    settings.SetInt(UIWCBufferRewardPage::RANDOM_TIMER_PREF_NAME, seconds);
    settings.Save();
    return seconds;
}

void UIWCBufferRewardPage::OnStart() {
    minutesCounter->Driiin.Add(this, &UIWCBufferRewardPage::OnAlarm);
}

void UIWCBufferRewardPage::Signal_OnShow() {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    WclManager::Get()->ToggleUpdateGraphic(true, false);
    PlayEntrance();

    const league::Description shown = events.ShownDescription();
    if (!visibleEvent) visibleEvent = shown;
    if (const auto active = events.GetActiveEvent(); active && visibleEvent)
        minutesCounter->SetTime(active->secsToEndSession + static_cast<float>(ExtraSecondsToWait(*visibleEvent)));
    if (const auto design = shown ? events.GetEventRamData(shown->id) : nullptr) ApplyDesign(*design);
    ShowEvent();
    SetupUser();
    ShowLargeLogo(true);
    Slide(false);
    UIRoot::SetInputsEnabled(true);
    league::ShowVipBackground(shown);
}

void UIWCBufferRewardPage::StartDownfall() {
    RemoveEffect(downfall_);
    downfall_ = PlayEffect(downfallEffect, fireworksPlaceholder, WinnerColors());
}

// --- Leaving

void UIWCBufferRewardPage::OnAlarm() {
    if (!Owner().IsActive()) return;
    UIRoot::SetInputsEnabled(false);
    isLeaving_ = true;
    SignalChange(0);
}

void UIWCBufferRewardPage::SignalChange(float seconds) {
    StartRoutine(SlideAway(seconds));
}

engine::Routine UIWCBufferRewardPage::SlideAway(float seconds) {
    panelSlide->OnOutAnimationEndListeners.Remove(this);
    panelSlide->OnOutAnimationEndListeners.Add(this, &UIWCBufferRewardPage::OnSlidOut);
    if (seconds > 0) co_await engine::Seconds(seconds);
    Slide(true);
}

void UIWCBufferRewardPage::OnSlidOut() {
    panelSlide->OnOutAnimationEndListeners.Remove(this);
    RemoveEffect(downfall_);
    SwitchToTrueEndPage();
}

void UIWCBufferRewardPage::SwitchToTrueEndPage() {
    isLeaving_ = false;
    UIRoot::SetInputsEnabled(true);
    if (!league::GoToEndRewardPage(true)) UIManager::Get()->GoToPage("MainPage");
}

void UIWCBufferRewardPage::Signal_OnBackRelease() {
    if (!Press(Gate::Inputs, "")) return;
    RemoveEffect(downfall_);
    GoHome(nullptr);
}

void UIWCBufferRewardPage::OnDisable() {
    UIWCResultsPage::OnDisable();
    if (minutesCounter) minutesCounter->Stop();
    if (std::exchange(isLeaving_, false)) UIRoot::SetInputsEnabled(true);  // another page was opened before OnSlidOut
}
