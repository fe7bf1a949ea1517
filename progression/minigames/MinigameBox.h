#pragma once
// A box of the take-down. It reports to the challenge when the ball hits it and when it is down, and then darkens.
#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class Collider;
class Material;
class ParticleSystem;
class Renderer;
class Rigidbody;
struct Contact;
}  // namespace engine

class MinigameBox : public engine::Component {
public:
    // Set by the template
    bool shouldntFall = false;  // a red box
    bool holdsRed = false;      // a red box rests on it
    bool isBase = false;        // what the others stand on: it never counts
    float consideredDownY = 0;  // it is down when its lowest point is below this world height
    float fallEffectTime = 1;   // seconds in which it darkens
    engine::Ref<engine::ParticleSystem> effectFx;
    std::shared_ptr<engine::Material> standingMaterial, fallenMaterial;

    bool ShouldntFall() const { return shouldntFall; }
    bool HoldsRed() const { return holdsRed; }
    bool IsBase() const { return isBase; }
    bool IsOnGround() const { return onGround_; }
    bool IsMoving() const;
    void SetKinematic(bool value);

    void OnContact(const engine::Contact& contact);
    void OnTriggerExit(engine::Collider* trigger);

    void OnStart() override;
    void OnFrame() override;

private:
    engine::Routine Darken();

    engine::Ref<engine::Renderer> renderer_;
    engine::Ref<engine::Rigidbody> body_;
    bool onGround_ = false, outOfTrigger_ = false;
};
