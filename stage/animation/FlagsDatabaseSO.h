#pragma once
// The three colours of each nation's flag.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class FlagsDatabaseSO : public engine::Component {
public:
    struct FlagDataColors {
        engine::Color left, center, right;
    };
    struct FlagData {
        std::string id;  // country codes, separated by ", "
        FlagDataColors colors;
    };

    std::vector<FlagData> nations;
    FlagDataColors fallback;
};
