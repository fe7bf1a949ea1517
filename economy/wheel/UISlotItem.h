#pragma once
// A cell of a slot machine's reel.

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace SpinAndWinData {
enum class SlotItemType { ITEM_1 = 1 };
}

class UISlotItem : public engine::Component {
public:
    engine::Ref<engine::Text> tfLabelTemp;
    SpinAndWinData::SlotItemType itemType = SpinAndWinData::SlotItemType::ITEM_1;

    void Setup(SpinAndWinData::SlotItemType type);
};
