#pragma once
// A row of lamps that runs through one pattern after another, chosen at random.
#include <vector>

#include "engine/scene/Component.h"

class SpinWheelGlowController : public engine::Component {
public:
    enum class ActivateTypes {
        TopToBottom,
        TopToBottomRemain,
        TopToBottomPairs,
        TopToBottomPairsRemain,
        AllToghether,
        BottomToTop,
        BottomToTopRemain,
        BottomToTopPairs,
        BottomToTopPairsRemain
    };

    std::vector<engine::Ref<engine::SceneObject>> Objects;  // set by the scene; pairs lie half the row apart

    void PerformPatternForSeconds(ActivateTypes ePatternType, float fSeconds, float fActivateDelay);
    void ActivateAll();
    void DeactivateAll();

    void OnStart() override { Next(); }
    void OnFrame() override;

private:
    void Next();
    void Blink();
    void Run();
    void Switch(int step, bool on);

    ActivateTypes current_ = ActivateTypes::AllToghether, forced_ = ActivateTypes::AllToghether;
    double startTime_ = 0, lastStepTime_ = 0;  // game time
    float duration_ = 0, stepTime_ = 0;
    float forcedTimeLeft_ = 0, forcedStepTime_ = 0;
    int steps_ = 0;  // taken in this pattern
    int blinksLeft_ = 0;
};
