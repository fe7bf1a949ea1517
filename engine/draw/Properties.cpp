#include "engine/draw/Properties.h"

#include <deque>
#include <unordered_map>

namespace engine {

namespace {
struct Names {
    std::deque<std::string> texts;  // must not move: the map's keys point into them
    std::unordered_map<std::string_view, int> ids;
};
Names& AllNames() {
    static Names names;
    return names;
}
}  // namespace

PropertyName::PropertyName(std::string_view text) {
    Names& names = AllNames();
    if (auto known = names.ids.find(text); known != names.ids.end()) {
        id_ = known->second;
        return;
    }
    id_ = static_cast<int>(names.texts.size());
    names.ids.emplace(names.texts.emplace_back(text), id_);
}

void PropertyTable::Set(PropertyName name, PropertyValue value) {
    for (Entry& entry : entries_) {
        if (entry.name != name) continue;
        if (value.isTexture && entry.value.isTexture) value.numbers = entry.value.numbers;
        entry.value = std::move(value);
        return;
    }
    entries_.push_back({name, std::move(value)});
}

void PropertyTable::SetTiling(PropertyName texture, Vector2 scale, Vector2 offset) {
    if (!Find(texture)) Set(texture, std::shared_ptr<Texture>());
    for (Entry& entry : entries_)
        if (entry.name == texture) entry.value.numbers = {scale.x, scale.y, offset.x, offset.y};
}

}  // namespace engine
