#include "economy/wheel/SpinWheelGlowController.h"

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"

DESCRIBE(SpinWheelGlowController) {
    FIELDS(Objects);
}

namespace {

struct GlowPattern {
    float stepTime;
    bool upwards, pairs, remains;
};
// Indexed by ActivateTypes.
constexpr GlowPattern kGlowPatterns[] = {
    {0.12f, false, false, false}, {0.2f, false, false, true},  {0.15f, false, true, false},
    {0.1f, false, true, true},    {0.1f, false, false, false}, {0.12f, true, false, false},
    {0.2f, true, false, true},    {0.15f, true, true, false},  {0.1f, true, true, true}};

}  // namespace

void SpinWheelGlowController::PerformPatternForSeconds(ActivateTypes ePatternType, float fSeconds,
                                                       float fActivateDelay) {
    forced_ = ePatternType;
    forcedTimeLeft_ = fSeconds;
    forcedStepTime_ = fActivateDelay;
    Next();
}

void SpinWheelGlowController::ActivateAll() {
    for (engine::SceneObject* lamp : Objects) lamp->SetActive(true);
}

void SpinWheelGlowController::DeactivateAll() {
    for (engine::SceneObject* lamp : Objects) lamp->SetActive(false);
}

void SpinWheelGlowController::Next() {
    engine::Random& chance = engine::Random::Shared();
    DeactivateAll();
    const int drawn = chance.Range(0, static_cast<int>(std::size(kGlowPatterns)));
    current_ = static_cast<ActivateTypes>(drawn);
    stepTime_ = kGlowPatterns[drawn].stepTime;
    if (forcedTimeLeft_ > 0) {
        current_ = forced_;
        stepTime_ = forcedStepTime_;
        forcedTimeLeft_ -= TimeManager::time() - startTime_;
    }
    startTime_ = TimeManager::time();
    duration_ = chance.Range(3.0f, 5.0f);
    steps_ = 0;
    blinksLeft_ = chance.Range(5, 15);
}

void SpinWheelGlowController::OnFrame() {
    const double now = TimeManager::time();
    if (now - startTime_ > duration_) return Next();
    if (now - lastStepTime_ < stepTime_) return;
    lastStepTime_ = now;
    current_ == ActivateTypes::AllToghether ? Blink() : Run();
}

void SpinWheelGlowController::Blink() {
    if (--blinksLeft_ < 1) return Next();
    Objects.front()->IsActiveSelf() ? DeactivateAll() : ActivateAll();
}

void SpinWheelGlowController::Run() {
    const GlowPattern& pattern = kGlowPatterns[static_cast<int>(current_)];
    const int count = static_cast<int>(Objects.size());
    const int length = !pattern.pairs ? count : pattern.upwards ? count - count / 2 : count / 2;
    if (steps_ >= length) return Next();
    if (steps_ > 0 && !pattern.remains) Switch(steps_ - 1, false);
    Switch(steps_++, true);
}

void SpinWheelGlowController::Switch(int step, bool on) {
    const GlowPattern& pattern = kGlowPatterns[static_cast<int>(current_)];
    const int count = static_cast<int>(Objects.size());
    auto lamp = [&](int place) { return Objects[pattern.upwards ? count - 1 - place : place]; };
    lamp(step)->SetActive(on);
    if (pattern.pairs) lamp(step + count / 2)->SetActive(on);
}
