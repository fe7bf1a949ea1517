#pragma once
// A ring of lamps around the wheel. Each goes dark by itself, a moment after it was lit.
#include <vector>

#include "engine/scene/Component.h"

class DisableAfterTimeout;

class UIWheelLights : public engine::Component {
public:
    enum class EffectType { NONE, CIRCULAR, BLINK_ALTERNATE, BLINK_ALL, TURN_ON_ALL };

    std::vector<engine::Ref<DisableAfterTimeout>> lights;  // set by the scene; 5 to 7 are the middle ones

    void Reset();
    // `step` is in seconds.
    void StartCircularEffect(float step) { Start(EffectType::CIRCULAR, step); }
    void StartBlinkAllEffect(float step) { Start(EffectType::BLINK_ALL, step); }
    void StartBlinkAlternateEffect(float step);
    void StartTurnOnAllLights();
    void TurnOn(int id);
    void TurnOnAll();
    void TurnOffAll();

    void OnFrame() override;

private:
    void Start(EffectType effect, float step);
    void Alternate();
    int Count() const { return static_cast<int>(lights.size()); }

    EffectType currentEffectType_ = EffectType::NONE;
    int currentLightId_ = -1;
    double lightOnTimer_ = -1;  // game time of the last step; below 0: step at once
    float stepTime_ = 0;
    bool blink1Center_ = false;  // the middle lamps were the last to blink
};
