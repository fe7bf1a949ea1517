#include "progression/minigames/LuckyShotTarget.h"

#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "progression/minigames/LuckyShotNotice.h"
#include "progression/minigames/SingleCircle.h"

DESCRIBE(LuckyShotTarget) {
    FIELDS(simpleCircle, colorsOrdered, holeParticles, collectedColor, shrinkAnimationDuration, notice, noticeOffset);
}

static int ShaderIndex(const LuckyShotTarget::Rings& rings, int index) {
    return static_cast<int>(rings.size()) - index;
}

// The outermost ring that isn't collected; the centre if all are.
static int OutermostLeft(const LuckyShotTarget::Rings& rings) {
    int index = static_cast<int>(rings.size()) - 1;
    while (index > 0 && rings[index].collected) --index;
    return index;
}

void LuckyShotTarget::Initialize(const Rings& rings) {
    std::vector<float> sizes;
    for (const CircleData& ring : rings) sizes.push_back(ring.radius);
    simpleCircle->Initialize(sizes);
    for (const CircleData& ring : rings) {
        if (ring.index < std::ssize(colorsOrdered))
            simpleCircle->SetColor(ShaderIndex(rings, ring.index), colorsOrdered[ring.index]);
        if (ring.collected) simpleCircle->SetRadius(ShaderIndex(rings, ring.index), 0);
    }
    simpleCircle->SetGlow(ShaderIndex(rings, OutermostLeft(rings)), false);
}

engine::Color LuckyShotTarget::GetColorForIndex(int index) const {
    return index >= 0 && index < std::ssize(colorsOrdered) ? colorsOrdered[index] : engine::Color::White();
}

void LuckyShotTarget::SetHole(const engine::Vector3& worldPosition, float scale) {
    simpleCircle->SetHole(worldPosition, scale);
}

void LuckyShotTarget::MarkAsCollected(int index, const Rings& rings) {
    const int glowing = OutermostLeft(rings);
    simpleCircle->SetGlow(ShaderIndex(rings, glowing), glowing == 0 && index == 0);
    StartRoutine(ShrinkAnimation(ShaderIndex(rings, index), rings[index].radius));
}

engine::Routine LuckyShotTarget::ShrinkAnimation(int shaderIndex, float initialRadius) {
    for (float t = 0; t <= shrinkAnimationDuration; t += TimeManager::deltaTime()) {
        simpleCircle->SetRadius(shaderIndex, Vosk::Math::VoskEasing::EaseOutQuad(t, initialRadius, -initialRadius,
                                                                                 shrinkAnimationDuration));
        co_await engine::NextFrame();
    }
    simpleCircle->SetRadius(shaderIndex, 0);
}

engine::Routine LuckyShotTarget::ChangeColorAnimation(int shaderIndex, engine::Color initialColor) {
    for (float t = 0; t <= shrinkAnimationDuration; t += TimeManager::deltaTime()) {
        simpleCircle->SetColor(shaderIndex, Lerp(initialColor, collectedColor, t / shrinkAnimationDuration));
        co_await engine::NextFrame();
    }
    simpleCircle->SetColor(shaderIndex, collectedColor);
}

float LuckyShotTarget::TriggerEffect(const engine::Vector3& position, int index) {
    if (index < 0 || index >= std::ssize(holeParticles)) return 0;
    holeParticles[index]->Owner().SetPosition(position);
    holeParticles[index]->Play();
    return holeParticles[index]->duration;
}

void LuckyShotTarget::ShowNotice(const std::string& text, int index, const engine::Vector3& position,
                                 const engine::SceneObject& camera) {
    constexpr float kLean = 0.4f / engine::kDegToRad;  // degrees that it stays turned towards its old rotation
    engine::SceneObject& sign = notice->Owner();
    sign.SetPosition({position.x, position.y + noticeOffset, sign.Position().z});
    sign.SetRotation(
        RotateTowards(engine::Quaternion::LookRotation(sign.Position() - camera.Position()), sign.Rotation(), kLean));
    sign.SetActive(true);
    notice->SetText(text, index);
}
