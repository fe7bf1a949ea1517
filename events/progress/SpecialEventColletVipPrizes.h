#pragma once
// The VIP prizes that are being collected, with their amounts.
#include <vector>

#include "engine/scene/Component.h"
#include "events/SpecialEventReward.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class SpecialEventColletVipPrizes : public engine::Component {
public:
    struct SpecialEventColletVipPrize {
        engine::Ref<engine::SceneObject> root;
        engine::Ref<engine::Text> tfAmount;
        engine::Ref<engine::UIImage> icon;
    };

    std::vector<SpecialEventColletVipPrize> prizes;

    void Setup(const SpecialEventPrize& rewards);  // extra ones are left out
};
