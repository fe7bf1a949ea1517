#include "career/lives/CareerHealthBarHandler.h"

#include <utility>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "career/lives/HealthBarDotHandler.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(CareerHealthBarHandler) {
    FIELDS(Finite, Infinite, healthBarRoot, refillTextWrapper, infiniteMatchesRoot, tfRefillTimer, InfiniteMatchesText,
           InfiniteMatchesTimerText);
    METHODS(EnableHealthUpdate, Reset, Signal_OnBuyChancesRelease);
}

void CareerHealthBarHandler::OnStart() {
    SetupHealthStatus(infiniteMatchesActive_ = CareerManager::Instance()->IsInfiniteMatchesActive());
    started_ = true;
    if (!enableHealthUpdate_) Show(this, false);
}

void CareerHealthBarHandler::OnEnable() {
    if (started_) SetupDotsBar(healthPrev_);
}

void CareerHealthBarHandler::OnFrame() {
    if (enableHealthUpdate_) UpdateHealth();
}

void CareerHealthBarHandler::Attach(engine::SceneObject* parent, float x, float y, float z) {
    Owner().SetParent(parent, false);
    Owner().SetLocalPosition({x, y, z});
}

void CareerHealthBarHandler::EnableHealthUpdate(bool enabled) {
    enableHealthUpdate_ = enabled;
    Show(this, enabled);
}

void CareerHealthBarHandler::Reset() {
    healthPrev_ = CareerManager::Instance()->Health;
    SetupDotsBar(healthPrev_);  // it may be showing already
}

void CareerHealthBarHandler::OnCareerStatusUpdateReceived(const vazizo::career_status_data& status) {
    CareerManager::Instance()->SetupLives(status);
}

void CareerHealthBarHandler::Signal_OnBuyChancesRelease() {
    UISound::Click();
    if (!CareerManager::Instance()->IsInfiniteMatchesActive()) UIRoot::Instance()->ShowCareerRefillPanel(false);
}

// --- Dots

void CareerHealthBarHandler::SetupHealthStatus(bool infinite) {
    Show(Infinite, infinite);
    Show(infiniteMatchesRoot, infinite);
    Show(Finite, !infinite);
    InitializeDotsBar(CareerManager::Instance()->MaxHealth);
    SetupDotsBar(CareerManager::Instance()->Health);
}

void CareerHealthBarHandler::InitializeDotsBar(int max) {
    barDots_.clear();
    while (healthBarRoot && DotCount() < max) {
        engine::SceneObject* dot = healthBarRoot->FindChild(engine::Str("Dot", DotCount() + 1));
        if (!dot) break;
        dot->SetActive(true);
        barDots_.emplace_back(dot->Get<HealthBarDotHandler>());
    }
}

void CareerHealthBarHandler::SetupDotsBar(int lives) {
    for (int i = 0; i < DotCount(); ++i) i < lives ? barDots_[i]->SetFull() : barDots_[i]->SetEmpty(i == lives);
}

void CareerHealthBarHandler::StartLifeLostFx(int index) {
    if (index < 0 || index >= DotCount()) return;
    barDots_[index]->AnimateEmpty(true);
    for (int later = index + 1; later < DotCount(); ++later) barDots_[later]->EventuallyRemoveStopwatch();
}

void CareerHealthBarHandler::StartLifeRefillFx(int index) {
    if (index < 0 || index >= DotCount()) return;
    barDots_[index]->AnimateFull();
    if (index + 1 < DotCount()) barDots_[index + 1]->EventuallyShowStopwatch();
}

// --- Updates

void CareerHealthBarHandler::UpdateHealth() {
    const CareerManager& career = *CareerManager::Instance();
    if (career.IsInfiniteMatchesActive() != infiniteMatchesActive_) {
        SetupHealthStatus(infiniteMatchesActive_ = !infiniteMatchesActive_);
        careerUpdateTimer_ = TimeManager::time() - 10;
    }
    if (TimeManager::time() - careerUpdateTimer_ > 1) {
        careerUpdateTimer_ = TimeManager::time();
        infiniteMatchesActive_ ? UpdateInfiniteMatches() : UpdateNextLife();
    }
    if (infiniteMatchesActive_) return;
    for (int i = healthPrev_ - 1; i >= career.Health; --i) StartLifeLostFx(i);
    for (int i = healthPrev_; i < career.Health; ++i) StartLifeRefillFx(i);
    healthPrev_ = career.Health;
}

void CareerHealthBarHandler::UpdateNextLife() {
    CareerManager& career = *CareerManager::Instance();
    if (const float left = career.NextFreeLifeRemainingTime(); left >= 0) {
        ShowRefillTimer();
        ShowText(tfRefillTimer, GameManager::GetLimitedTimeString(left, false, false));
    } else {
        HideRefillTimer();
        career.TryPollFreeLifeRefillIfDue();
    }
}

void CareerHealthBarHandler::UpdateInfiniteMatches() {
    const CareerManager& career = *CareerManager::Instance();
    const bool isEndless = career.IsEndlessInfiniteMatchesActive();
    const float left = isEndless ? -1 : career.CareerInfiniteMatchesElapsedTime();
    ShowText(InfiniteMatchesText, left > 0 ? Translate("career_infinite_matches_timer", "") : "");
    ShowText(InfiniteMatchesTimerText, left > 0 ? UIRoot::SecondsToTimeString(left) : "");
    if (!isEndless && left <= 0 && !std::exchange(careerRefillLifeRequested_, true))
        ServerConnection::Instance()->SendCareerStatusRequest();
}

void CareerHealthBarHandler::ShowRefillTimer() {
    Show(refillTextWrapper, true);
}

void CareerHealthBarHandler::HideRefillTimer() {
    Show(refillTextWrapper, false);
}
