#pragma once
// Transparent things are drawn by layer first, then by order within it, then from far to near. Layers stand in the
// order of content/sorting-layers.txt, if there is one, a name a line; "Default" is there always.
#include <string_view>

namespace engine {

class SortingLayers {
public:
    static int Number(std::string_view name);  // of "Default", and a line in the log, for unknown ones
    static std::string_view Name(int layer);
};

}  // namespace engine
