#pragma once
// A step of an event's VIP track: the icons of its prizes, behind a lock for those without the pass.
#include <vector>

#include "events/progress/SpecialEventProgressUI.h"
#include "events/SpecialEventReward.h"

namespace engine {
class RectTransform;
}

class SpecialEventProgressVipPrizeUI : public SpecialEventProgressUI {
public:
    std::vector<engine::Ref<engine::SceneObject>> containerByNumber;  // with the images for one prize, for two…
    engine::Ref<engine::SceneObject> lockedGo;
    engine::Ref<engine::RectTransform> linkRt;  // to the step of the plain track

    void Setup(const SpecialEventPrize& rewards, bool locked, bool showLink);
    void UnlockAnim();
    void UnlockCollectAnim();
};
