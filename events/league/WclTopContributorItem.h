#pragma once
// A row of a country's best players.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class WclTopContributorItem : public engine::Component {
public:
    static inline engine::PerRun<int> MAX_VISUALIZABLE_RANK{10000};  // the server may tell another
};
