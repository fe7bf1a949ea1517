#include "progression/minigames/MinigameBox.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Material.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/SceneNames.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"

DESCRIBE(MinigameBox) {
    FIELDS(shouldntFall, holdsRed, isBase, consideredDownY, fallEffectTime, effectFx, standingMaterial, fallenMaterial);
    METHODS(OnContact, OnTriggerExit, IsOnGround);
    type.Needs<engine::Rigidbody>();
}

void MinigameBox::OnStart() {
    body_ = Get<engine::Rigidbody>();
    body_->SetVelocity({});
    body_->SetAngularVelocity({});
    body_->sleepThreshold = 0.0085f;
    renderer_ = Owner().GetBelow<engine::Renderer>();
    if (standingMaterial) renderer_->SetSharedMaterial(standingMaterial);
}

bool MinigameBox::IsMoving() const {
    return body_ && !body_->IsSleeping() && !body_->IsKinematic();
}

void MinigameBox::SetKinematic(bool value) {
    Get<engine::Rigidbody>()->SetKinematic(value);
}

void MinigameBox::OnContact(const engine::Contact& contact) {
    BoxTakedownChallengeManager* challenge = BoxTakedownChallengeManager::Running();
    if (challenge && contact.other->Owner().Tag() == tags::kBall) challenge->OnBoxHit(contact, *this);
}

void MinigameBox::OnTriggerExit(engine::Collider* trigger) {
    if (trigger && trigger->Owner().Tag() == "MinigameGround") outOfTrigger_ = true;
}

void MinigameBox::OnFrame() {
    if (isBase || onGround_ || body_->IsSleeping()) return;
    if (!outOfTrigger_ && renderer_->WorldBounds().Min().y > consideredDownY) return;
    onGround_ = true;
    if (effectFx && !effectFx->IsPlaying()) effectFx->Play();
    if (!shouldntFall) StartRoutine(Darken());
    if (auto* challenge = BoxTakedownChallengeManager::Running()) challenge->OnBoxOnGround(*this);
}

engine::Routine MinigameBox::Darken() {
    const std::shared_ptr<engine::Material> own = renderer_->OwnMaterial();
    const engine::Color start = own->GetColor("_Diffuse");
    for (float t = 0; t < fallEffectTime; t += engine::Time::Delta()) {
        own->Set("_Diffuse", Lerp(start, engine::Color{0, 0, 0, 1}, t / fallEffectTime));
        co_await engine::NextFrame();
    }
    if (fallenMaterial) renderer_->SetSharedMaterial(fallenMaterial);
}
