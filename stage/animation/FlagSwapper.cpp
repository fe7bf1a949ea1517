#include "stage/animation/FlagSwapper.h"

#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"

using engine::RectTransform;

DESCRIBE(FlagSwapper) {
    FIELDS(FlagA, FlagB, SwapAnimationDuration, TimeBetweenSwaps, allFlags, randomizeNext, autoStart);
}

void FlagSwapper::OnCreate() {
    basePos_ = FlagA->Get<RectTransform>()->AnchoredPosition();
    outerPos_ = FlagB->Get<RectTransform>()->AnchoredPosition();
}

void FlagSwapper::OnEnable() {
    if (autoStart) StartRoutine(Swap());
}

void FlagSwapper::OnDisable() {
    StopAllRoutines();
    if (FlagA && FlagB) Slide(0);
}

std::shared_ptr<const engine::Sprite> FlagSwapper::GetNextFlag() {
    const int count = static_cast<int>(allFlags.size());
    if (count == 0) return nullptr;
    currentFlagIdx_ = randomizeNext ? engine::Random::Shared().Range(0, count) : (currentFlagIdx_ + 1) % count;
    return allFlags[currentFlagIdx_];
}

void FlagSwapper::Slide(float share) {
    const engine::Vector2 way = (basePos_ - outerPos_) * share;
    FlagA->Get<RectTransform>()->SetAnchoredPosition(basePos_ + way);
    FlagB->Get<RectTransform>()->SetAnchoredPosition(outerPos_ + way);
}

engine::Routine FlagSwapper::Swap() {
    FlagA->SetSprite(GetNextFlag());
    for (;;) {
        FlagB->SetSprite(GetNextFlag());
        co_await engine::Seconds(TimeBetweenSwaps);
        for (float time = 0; time < SwapAnimationDuration; time += TimeManager::deltaTime()) {
            Slide(Vosk::Math::VoskEasing::EaseInOutExpo(time, 0, 1, SwapAnimationDuration));
            co_await engine::NextFrame();
        }
        Slide(0);
        FlagA->SetSprite(FlagB->GetSprite());
    }
}
