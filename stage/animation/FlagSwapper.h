#pragma once
// Shows one flag after the other: the second of two images slides in and pushes the first one out.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class UIImage;
}  // namespace engine

class FlagSwapper : public engine::Component {
public:
    engine::Ref<engine::UIImage> FlagA, FlagB;
    float SwapAnimationDuration = 0.5f, TimeBetweenSwaps = 2;
    std::vector<std::shared_ptr<const engine::Sprite>> allFlags;
    bool randomizeNext = false;
    bool autoStart = false;

    std::shared_ptr<const engine::Sprite> GetNextFlag();  // nullptr without flags

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Swap();
    void Slide(float share);

    engine::Vector2 basePos_, outerPos_;
    int currentFlagIdx_ = -1;
};
