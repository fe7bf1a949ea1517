#include "economy/currency/UICoinsFeedback.h"

#include <algorithm>

#include "app/sound/GameAudioManager.h"
#include "economy/currency/UICoin.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/UIImage.h"

using namespace engine;

DESCRIBE(UICoinsFeedback) {
    FIELDS(CoinSpeedMin, CoinSpeedMax, CoinSpeedMultiplier, CoinPosSpreadMin, CoinPosSpreadMax, m_CollectedColor);
    FIELDS(FeedbackEffect, FeedbackEffectCash, coinTemplate, cashTemplate);
    METHODS(SpawnCoins, SpawnCash);
}

static constexpr int kMostFlyers = 10;  // of one burst

UICoinsFeedback* UICoinsFeedback::Instance() {
    return *instanceOf<UICoinsFeedback>;
}

void UICoinsFeedback::OnCreate() {
    *instanceOf<UICoinsFeedback> = this;
    for (SceneObject* part : {&coinTemplate->Owner(), &cashTemplate->Owner(), &*FeedbackEffect, &*FeedbackEffectCash})
        part->SetActive(false);
    coinsPool_.emplace(*coinTemplate, &Owner(), kMostFlyers);
    cashPool_.emplace(*cashTemplate, &Owner(), kMostFlyers);
}

// ---- Flyers

static void PlayBurst(SceneObject& effect, Vector3 position, std::string_view sound, float volume) {
    effect.SetActive(false);
    effect.SetPosition(position);
    effect.SetActive(true);
    GameAudioManager::Instance()->PlaySound(sound, volume);
}

void UICoinsFeedback::SpawnCoins(int iAmount, Vector3 kSpawnPos, float fDelayBetween) {
    PlayBurst(*FeedbackEffect, kSpawnPos, "menu_money_out", 0.65f);
    StartRoutine(Spawn(CoinTypes::Coin, iAmount, kSpawnPos, fDelayBetween));
}

void UICoinsFeedback::SpawnCash(int iAmount, Vector3 kSpawnPos, float fDelayBetween) {
    PlayBurst(*FeedbackEffectCash, kSpawnPos, "menu_money_in", 1);
    StartRoutine(Spawn(CoinTypes::Cash, iAmount, kSpawnPos, fDelayBetween));
}

Routine UICoinsFeedback::Spawn(CoinTypes type, int amount, Vector3 position, float delay) {
    for (int i = 0; i < std::min(amount, kMostFlyers); ++i) {
        UICoin* flyer = (type == CoinTypes::Cash ? cashPool_ : coinsPool_)->GetItemFromPool();
        flyer->Setup(type);
        Vector3 place = position;
        for (float* axis : {&place.x, &place.y}) {
            float spread = Random::Shared().Range(CoinPosSpreadMin, CoinPosSpreadMax);
            *axis += Random::Shared().Range(-spread, spread);
        }
        flyer->Owner().SetPosition(place);
        co_await RealSeconds(delay);
    }
}

void UICoinsFeedback::CoinArrived(UICoin* coin) {
    (coin->IsCash() ? cashPool_ : coinsPool_)->ReleaseItem(coin);
}

// ---- Fading what was collected

void UICoinsFeedback::CollectedColor(UIImage* pImage) {
    tween_.Stop();
    tween_ = StartRoutine(FadeBack(pImage));
}

static bool LookAlike(const Color& a, const Color& b) {
    return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b), std::abs(a.a - b.a)}) < 1e-5f;
}

Routine UICoinsFeedback::FadeBack(Ref<UIImage> image) {
    co_await RealSeconds(0.76);
    while (image && !LookAlike(image->GetColor(), m_CollectedColor)) {
        image->SetColor(Lerp(image->GetColor(), m_CollectedColor, Time::UnscaledDelta() * 5.5f));
        co_await EndOfFrame();
    }
}
