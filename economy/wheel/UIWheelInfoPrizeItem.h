#pragma once
// An entry in the list of the wheel's prizes.

#include "engine/scene/Component.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

namespace SpinAndWinData {
struct SpinPrize;
}

class UIWheelInfoPrizeItem : public engine::Component {
public:
    engine::Ref<engine::UIImage> icon;
    engine::Ref<engine::Text> tfLabel;

    void Setup(const SpinAndWinData::SpinPrize& prize);
};
