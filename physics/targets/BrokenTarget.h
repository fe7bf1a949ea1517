#pragma once
// Replaces a target that bursts: its pieces fly on with the ball, and a moment later it can be used again.
#include <vector>

#include "core/pool/PoolCollection.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

namespace engine {
class ParticleSystem;
class Rigidbody;
}  // namespace engine

class BrokenTarget : public Vosk::Core::IntrusiveListNode<BrokenTarget>,
                     public Vosk::Pool::IPoolCollectionObject<BrokenTarget> {
public:
    // Set by the scene: groups of pieces, and the particles for a hit on the ring and for one in the centre.
    std::vector<engine::Ref<engine::SceneObject>> containers;
    engine::Ref<engine::ParticleSystem> particleGood, particlePerfect;

    // Bursts at its current place. After a hit by the opponent, the pieces fly less far.
    void Animate(const TargetHit& hit, bool isPlayer);
    void PreloadParticles();  // plays both bursts
    void Free() { poolCollection.Free(*this); }

    void OnInstantiation() override;

private:
    struct Piece {
        engine::Ref<engine::Rigidbody> body;
        engine::Vector3 position;  // in its container, while the target is whole
        engine::Quaternion rotation;
        engine::Vector3 push, spin;  // total change of speed, in metres and radians a second
    };
    void ResetContainer();
    engine::Routine DisableContainer();

    std::vector<Piece> pieces_;
};
