#pragma once
#include <string>
#include <vector>

struct CupTypeDescription {
    struct Variant {
        std::string name;
    };

    std::string name;
    std::vector<Variant> variants;
    std::string assetBundlePackageName;
};
