#include "engine/scene/Layers.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"

namespace engine {

static std::vector<std::string>& Names() {
    static std::vector<std::string> names = {"Default"};
    return names;
}

int Layers::Number(std::string_view name) {
    auto& names = Names();
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return static_cast<int>(i);
    if (names.size() == 32) {
        Log::Error(Str("there is no room for a layer '", name, "'"));
        return 0;
    }
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::string_view Layers::Name(int layer) {
    const auto& names = Names();
    return layer >= 0 && layer < static_cast<int>(names.size()) ? std::string_view(names[static_cast<size_t>(layer)])
                                                                : "";
}

unsigned Layers::Mask(std::string_view text) {
    unsigned mask = 0;
    for (const std::string& name : Split(text, ' ')) {
        if (name == "Everything")
            mask = ~0u;
        else if (!name.empty() && name != "Nothing")
            mask |= 1u << Number(name);
    }
    return mask;
}

bool FieldTraits<LayerMask>::Parse(const FieldSource& source, LayerMask& mask) {
    mask.bits = Layers::Mask(source.Text());
    return true;
}

std::string FieldTraits<LayerMask>::Text(const LayerMask& mask) {
    if (mask.bits == ~0u) return "Everything";
    std::string names;
    for (int layer = 0; layer < 32; ++layer)
        if (mask.Has(layer)) names += Str(names.empty() ? "" : " ", Layers::Name(layer));
    return names.empty() ? "Nothing" : names;
}

}  // namespace engine
