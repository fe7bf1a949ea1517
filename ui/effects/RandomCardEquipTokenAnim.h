#pragma once
// The glow of a card whose kind isn't known yet: it goes from one kind's colour to the other's and back.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

class RandomCardEquipTokenAnim : public engine::Component {
public:
    using Glow = std::vector<engine::Ref<engine::SpriteRenderer>>;
    Glow premiumObjects, vipObjects;  // two layers; while one fades in, the other fades out
    engine::Ref<engine::ParticleSystem> particles;
    float waitBeforeChangeColor = 0.1f, timeForFade = 1.35f;  // seconds
    engine::Color premiumColor, vipColor;

    void ChangeCardGlowColor(const engine::Color& color);
    void ChangeSecondCardGlowColor(const engine::Color& color);
    void SetEffectColor(const engine::Color& color) { ChangeCardGlowColor(color); }
    void SetTwoEffectColor(const engine::Color& first, const engine::Color& second);
    void StopAnimating();

    void OnFrame() override;
    void OnDisable() override { StopAnimating(); }

private:
    engine::Routine CrossFade();
    engine::Routine Fade(engine::Color vip, engine::Color premium, bool toVip);

    bool animating_ = false;
};
