#pragma once
// Layers group objects for cameras, lights and physics queries. A name gets its number when it is first used.
#include <string>
#include <string_view>

namespace engine {

class FieldSource;
template <class T>
struct FieldTraits;

class Layers {
public:
    static int Number(std::string_view name);  // at most 32; any further name counts as "Default", 0
    static std::string_view Name(int layer);
    static unsigned Mask(std::string_view names);  // "Ball Wall", or "Everything", "Nothing"
};

// Several layers as a field, authored by their names.
struct LayerMask {
    unsigned bits = ~0u;
    bool Has(int layer) const { return bits >> layer & 1; }
    bool operator==(const LayerMask&) const = default;
};
template <>
struct FieldTraits<LayerMask> {
    static bool Parse(const FieldSource& source, LayerMask& mask);
    static std::string Text(const LayerMask& mask);
};

}  // namespace engine
