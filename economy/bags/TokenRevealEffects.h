#pragma once
// The burst behind a card that turns over: one for each rarity.
#include <string>

#include "customization/types.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

class TokenRevealEffects : public engine::Component {
public:
    using Rarity = CustomizationItemRarity;

    // Set by the scene
    engine::Ref<engine::SceneObject> CommonItemEffects, PremiumItemEffects, VipItemEffects;
    engine::Ref<engine::ClipPlayer> CommonAnimation, PremiumAnimation, VipAnimation;
    std::string ItemAnimationName, BallAnimationName, SkillAnimationName;

    // Return the effects that they show.
    engine::SceneObject* ShowItemEffect(Rarity rarity) { return ActivateEffect(rarity, ItemAnimationName); }
    engine::SceneObject* ShowBallEffect(Rarity rarity) { return ActivateEffect(rarity, BallAnimationName); }
    engine::SceneObject* ShowSkillEffect(Rarity rarity) { return ActivateEffect(rarity, SkillAnimationName); }
    void HideAll();

private:
    engine::SceneObject* ActivateEffect(Rarity rarity, const std::string& clip);
};
