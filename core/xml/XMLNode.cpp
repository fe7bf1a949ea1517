#include "core/xml/XMLNode.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Text.h"

namespace Vosk::XML {

const XMLNode* XMLNode::operator[](std::string_view name) const {
    for (const auto& child : children)
        if (child->tagName == name) return child.get();
    return nullptr;
}

const std::string* XMLNode::Find(std::string_view name) const {
    auto found = attributes.find(name);
    return found == attributes.end() ? nullptr : &found->second;
}

template <class N>
static N Number(std::string_view text) {
    N number;
    if (!engine::Parse(text, number)) throw std::invalid_argument(engine::Str("'", text, "' is no number"));
    return number;
}

static std::vector<std::string> Parts(std::string_view text) {
    std::vector<std::string> parts = engine::Split(text, ',');
    std::erase(parts, "");
    return parts;
}

std::string XMLNode::GetAttributeAsString(std::string_view name, std::string_view defaultValue) const {
    const std::string* value = Find(name);
    return value ? *value : std::string(defaultValue);
}
float XMLNode::GetAttributeAsFloat(std::string_view name, float defaultValue) const {
    const std::string* value = Find(name);
    return value ? Number<float>(*value) : defaultValue;
}
int XMLNode::GetAttributeAsInt(std::string_view name, int defaultValue) const {
    const std::string* value = Find(name);
    return value ? Number<int>(*value) : defaultValue;
}
bool XMLNode::GetAttributeAsBool(std::string_view name, bool defaultValue) const {
    const std::string* value = Find(name);
    return value ? engine::SameIgnoringCase(*value, "true") || *value == "1" : defaultValue;
}

engine::Vector4 XMLNode::GetAttributeAsVector4(std::string_view name, engine::Vector4 defaultValue) const {
    const std::string* value = Find(name);
    if (!value) return defaultValue;
    std::vector<std::string> parts = Parts(*value);
    parts.resize(4, "0");
    return {Number<float>(parts[0]), Number<float>(parts[1]), Number<float>(parts[2]), Number<float>(parts[3])};
}
engine::Vector2 XMLNode::GetAttributeAsVector2(std::string_view name, engine::Vector2 defaultValue) const {
    const std::string* value = Find(name);
    if (!value) return defaultValue;
    std::vector<std::string> parts = Parts(*value);
    parts.resize(2, "0");
    return {Number<float>(parts[0]), Number<float>(parts[1])};
}
engine::Vector3 XMLNode::GetAttributeAsVector3(std::string_view name, engine::Vector3 defaultValue) const {
    const std::string* value = Find(name);
    if (!value) return defaultValue;
    std::vector<std::string> parts = Parts(*value);
    parts.resize(3, "0");
    auto number = [](const std::string& part) {
        bool digits = std::all_of(part.begin(), part.end(), [](char c) { return c >= '0' && c <= '9'; });
        float value = 0;
        return digits && engine::Parse(part, value) ? value : 0.0f;
    };
    return {number(parts[0]), number(parts[1]), number(parts[2])};
}

}  // namespace Vosk::XML
