#pragma once
// Offers a bag for less.
#include "economy/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIPromoBagPropose : public engine::Component {
public:
    static inline engine::PerRun<BagCategory> bagCategory;  // what the next OnShow offers
};
