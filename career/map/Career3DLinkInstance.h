#pragma once
// The path between two stages on the map, along its +z: a filled strip from its start and an empty one from its end.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class LinkPrizeItem;
namespace engine {
class ParticleSystem;
}

class Career3DLinkInstance : public engine::Component {
public:
    static constexpr float kLength = 4;  // at scale 1

    // Set by the scene
    engine::Ref<engine::SceneObject> onLink, offLink;
    engine::Ref<engine::SceneObject> particlePlaceholder, otherItemsPlaceholder;

    engine::Ref<LinkPrizeItem> linkPrizeItemIngame;

    void Setup(bool active, float scaleBase);
    void AnimateTo(bool active, float duration, engine::ParticleSystem* particleRef);  // `particleRef` may be nullptr

private:
    void ShowFilled(float share) const;
    engine::Routine Fill();

    engine::RoutineHandle filling_;
    float duration_ = 0, time_ = 0;
    bool target_ = false;
};
