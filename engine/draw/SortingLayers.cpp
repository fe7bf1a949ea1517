#include "engine/draw/SortingLayers.h"

#include <algorithm>
#include <fstream>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Content.h"

namespace engine {

static const std::vector<std::string>& Names() {
    static const auto names = [] {
        std::vector<std::string> all;
        std::ifstream file(Content::Folder() + "/sorting-layers.txt");
        for (std::string line; std::getline(file, line);)
            if (!Trim(line).empty()) all.emplace_back(Trim(line));
        if (std::find(all.begin(), all.end(), "Default") == all.end()) all.insert(all.begin(), "Default");
        return all;
    }();
    return names;
}

int SortingLayers::Number(std::string_view name) {
    const auto& names = Names();
    auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    Log::Error(Str("there is no sorting layer '", name, "'"));
    return name == "Default" ? 0 : Number("Default");
}

std::string_view SortingLayers::Name(int layer) {
    return layer >= 0 && layer < static_cast<int>(Names().size()) ? std::string_view(Names()[layer]) : "";
}

}  // namespace engine
