#include "economy/bags/TokenRevealEffects.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"

DESCRIBE(TokenRevealEffects) {
    FIELDS(CommonItemEffects, CommonAnimation, PremiumItemEffects, PremiumAnimation, VipItemEffects, VipAnimation,
           ItemAnimationName, BallAnimationName, SkillAnimationName);
    METHODS(ShowItemEffect, ShowBallEffect, ShowSkillEffect, HideAll);
}

engine::SceneObject* TokenRevealEffects::ActivateEffect(Rarity rarity, const std::string& clip) {
    engine::SceneObject* const effects[] = {CommonItemEffects, PremiumItemEffects, VipItemEffects};
    engine::ClipPlayer* const animations[] = {CommonAnimation, PremiumAnimation, VipAnimation};
    const int chosen = rarity == Rarity::common ? 0 : rarity == Rarity::premium ? 1 : 2;
    for (int i = 0; i < 3; ++i) effects[i]->SetActive(i == chosen);
    Owner().SetActive(true);
    if (animations[chosen]) animations[chosen]->Play(clip);
    return effects[chosen];
}

void TokenRevealEffects::HideAll() {
    Owner().SetActive(false);
}
