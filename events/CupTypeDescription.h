#pragma once
// A kind of cup, and the variants in which it is played.
#include <string>
#include <vector>

struct CupTypeDescription {
    struct Variant {
        std::string name;

        const std::string& ToString() const { return name; }
    };

    std::string name;
    std::vector<Variant> variants;
    std::string assetBundlePackageName;

    std::string ToString() const {
        std::string names;
        for (const Variant& variant : variants) names += (names.empty() ? "" : ", ") + variant.ToString();
        return name + ", Variants: [" + names + "]";
    }
};
