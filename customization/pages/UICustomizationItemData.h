#pragma once
// The card of an item.
#include "customization/types.h"
#include "engine/scene/Component.h"

class UICustomizationItemData : public engine::Component {
public:
    const CustomizationItemData* customizationItemData = nullptr;
};
