#pragma once
// Transparent things are drawn by layer, then by Renderer::sortingOrder, then by queue, then from far to near. The
// layers and their order are listed in content/sorting-layers.txt, one name a line; "Default" always exists.
#include <string_view>

namespace engine {

class SortingLayers {
public:
    static int Number(std::string_view name);  // an unknown name gets the number of "Default", and is logged
    static std::string_view Name(int layer);
};

}  // namespace engine
