#pragma once
// The part of an event's popups that offers the event's VIP pass, or says that the player has it (template
// events/vip/Offer).
#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
class Text;
}  // namespace engine

class VipOffer {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfVipPassDesc, tfVipPassLabel;
    engine::Ref<engine::Text> tfNew;  // on a tag, which is its parent
    engine::Ref<engine::SceneObject> vipBt;

protected:
    enum class Place { Tutorial, Info };

    bool ShowVipOffer(int eventId) const;  // returns whether there is a pass to buy
    static bool OpenVipPass(Place place);  // does nothing if the player has it
};
