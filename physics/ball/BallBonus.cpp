#include "physics/ball/BallBonus.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/resources/AssetsGPUPreloader.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/SceneNames.h"
#include "match/Vazizo.h"
#include "physics/ball/BallSounds.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(BallBonus) {
    FIELDS(thunderEffect, goldEffect);
}

static constexpr float kFull = 100;

static UIIngamePage* Page() {
    UIRoot* root = UIRoot::Instance();
    return root ? root->IngamePage.Get() : nullptr;
}

void BallBonus::OnCreate() {
    isPlayer_ = Owner().Tag() == tags::kBall;
}

void BallBonus::CheckAndPreloadObject() {
    static engine::PerRun<bool> isSnapshotted;
    AssetsGPUPreloader* preloader = isPlayer_ ? AssetsGPUPreloader::Get() : nullptr;
    if (preloader && !std::exchange(*isSnapshotted, true)) preloader->Subscribe({goldEffect, thunderEffect});
}

void BallBonus::Disable() {
    Show(goldEffect, false);
    Show(thunderEffect, false);
    disabled = true;
}

void BallBonus::SetGoldBonus(bool active) {
    if (disabled) return;
    willHaveGoldBonus = false;
    goldBonus = active;
    Show(goldEffect, active);
    if (!active) return;
    if (UIIngamePage* page = Page(); page && isPlayer_) page->ShowGoldBonus();
    if (auto* sounds = Get<BallSounds>()) sounds->PlayGoldStart();
}

void BallBonus::ActivateFutureGoldBonus() {
    if (!disabled) willHaveGoldBonus = true;
}

void BallBonus::SetThunderBonus(bool active, bool reset) {
    thunderBonus = active;
    willHaveThunderBonus = false;
    Show(thunderEffect, active);
    if (reset) thunderProgress = thunderNextProgress = 0;
}

void BallBonus::ResetBonusParticles() {
    if (disabled) return;
    if (goldBonus) Show(goldEffect, false);
    Show(goldEffect, goldBonus);
    Show(thunderEffect, false);
    Show(thunderEffect, thunderBonus);
}

void BallBonus::SetThunderProgress(int progress) {
    if (disabled) return;
    thunderNextProgress = std::min(static_cast<float>(progress), kFull);
    lastThunderChangeTime_ = TimeManager::time();
    if (thunderNextProgress <= 0) willHaveThunderBonus = false;
    if (thunderNextProgress < kFull) return;
    willHaveThunderBonus = true;
    if (UIIngamePage* page = Page(); page && isPlayer_) page->ShowSuperCharged();
}

void BallBonus::AddThunderProgress(int progress) {
    SetThunderProgress(thunderBonus ? 0 : engine::ToInt(thunderNextProgress + static_cast<float>(progress)));
}

void BallBonus::UpdateParams() {
    SetThunderBonus(willHaveThunderBonus, false);
    SetGoldBonus(willHaveGoldBonus);
}

void BallBonus::ResetParams() {
    if (disabled) return;
    SetGoldBonus(false);
    SetThunderBonus(false, true);
}

// The bar follows the earned progress, and drains while nothing is added.
void BallBonus::UpdateBonusProgress(float decreaseMultiplier) {
    float dt = TimeManager::deltaTime();
    if (willHaveThunderBonus || TimeManager::time() > lastThunderChangeTime_ + 0.15f)
        thunderProgress = engine::Lerp(thunderProgress, thunderNextProgress, dt * (willHaveThunderBonus ? 25 : 5));
    if (thunderNextProgress > 0 && !thunderBonus && !willHaveThunderBonus &&
        thunderNextProgress - thunderProgress < 1) {
        GameplayManager* match = GameplayManager::Get();
        bool own = *GameManager::BotEnabled || (match && match->GetStateData().gameType == GameType::MiniGame);
        thunderNextProgress -= (own ? 3 : *Vazizo::comboDiminishingMultiplyer) * dt * decreaseMultiplier;
    }
    UpdateSound();
}

// The thunder sound plays from the moment when the bonus is earned until it is lost.
void BallBonus::UpdateSound() {
    bool on = willHaveThunderBonus || (announced_ && thunderBonus);
    if (on == announced_) return;
    announced_ = on;
    auto* sounds = Get<BallSounds>();
    if (!sounds || !isPlayer_) return;
    if (!on) return sounds->StopThunderLoop();
    sounds->PlayThunderStart();
    sounds->PlayThunderLoop();
}
