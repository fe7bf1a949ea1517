#pragma once
// What is seen in place of a target that bursts: its pieces fly on with the ball, and are put together again a moment
// later.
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
    // Set by the scene: groups of pieces, and the bursts for a hit on the ring and one in the centre.
    std::vector<engine::Ref<engine::SceneObject>> containers;
    engine::Ref<engine::ParticleSystem> particleGood, particlePerfect;

    // Where it stands already. What the opponent hits flies less far.
    void Animate(const TargetHit& hit, bool isPlayer);
    void PreloadParticles();  // plays both bursts
    void Free() { poolCollection.Free(*this); }

    void OnInstantiation() override;

private:
    struct Piece {
        engine::Ref<engine::Rigidbody> body;
        engine::Vector3 position;  // in its container, as all pieces were cut
        engine::Quaternion rotation;
        engine::Vector3 push, spin;  // metres and radians a second that it gets in all
    };
    void ResetContainer();
    engine::Routine DisableContainer();

    std::vector<Piece> pieces_;
};
