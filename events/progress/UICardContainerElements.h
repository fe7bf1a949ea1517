#pragma once
// One card of an event's prize: its glows, particles, pulse and sweep of light.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "events/SpecialEventReward.h"

class UILightEffect;
class UIPulseEffect;
namespace engine {
class ClipPlayer;
class ParticleSystem;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UICardContainerElements : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    engine::Ref<engine::UIImage> cardGlow, cardIcon, secondCardGlow;
    engine::Ref<engine::ParticleSystem> cardParticles, cardParticles2;
    engine::Ref<engine::Text> questionMarkTf;
    engine::Ref<engine::ClipPlayer> animation;

    void ShowRarity(SpecialEventReward::Type type);
    // A card of unknown rarity: its glow changes between premium and VIP until the routine is stopped. Seconds.
    engine::RoutineHandle ShowRandom(const Picture& face, float timeForFade, float hold);

    void ActivateSecondGlow(bool val);
    void ChangeCardIconSprite(const Picture& sprite);
    void SetEmissionModuleEnable(bool on);
    void SetEffectColor(const engine::Color& color);  // of glow and particles
    void SetTwoEffectColor(const engine::Color& first, const engine::Color& second);
    void SetParticlesMainColorSameAsGlow();
    void SetParticles2MainColorSameAsGlow2();
    void ChangeCardGlowColor(const engine::Color& color);
    void ChangeSecondCardGlowColor(const engine::Color& color);
    engine::Color GetCurrentCardGlowColor() const;
    engine::ParticleSystem* GetFirstParticleSystem() const;
    engine::ParticleSystem* GetSecondParticleSystem() const;

    void AddAnimation();  // the pulse
    void SetLightColor(const engine::Color& color);
    void StartLightAnimation();  // one sweep
    void StartAutoLightAnimation();
    void StopLightAnimation();
    void DestroyElements();

    void OnCreate() override;

private:
    engine::Routine ChangeGlows(float timeForFade, float hold);
    void SetVipShare(float share);

    engine::Ref<UIPulseEffect> pulseEffect_;
    engine::Ref<UILightEffect> lightEffect_;
};
