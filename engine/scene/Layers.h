#pragma once
// Layers sort objects for cameras, lights and physics queries. A name takes its number when it is first used.
#include <string_view>

namespace engine {

class Layers {
public:
    static int Number(std::string_view name);  // at most 32; any further name counts as "Default", 0
    static std::string_view Name(int layer);
    static unsigned Mask(std::string_view names);  // "Ball Wall", or "Everything", "Nothing"
};

}  // namespace engine
