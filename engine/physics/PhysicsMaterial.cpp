#include "engine/physics/PhysicsMaterial.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/base/Xml.h"
#include "engine/scene/Content.h"
#include "engine/scene/PerRun.h"

namespace engine {

using Materials = std::map<std::string, std::shared_ptr<PhysicsMaterial>, std::less<>>;

static bool Set(PhysicsMaterial& material, std::string_view name, std::string_view value) {
    if (name == "friction") return Parse(value, material.friction);
    if (name == "bounciness") return Parse(value, material.bounciness);
    if (name == "frictionRule") return ParseEnum(value, material.frictionRule);
    if (name == "bounceRule") return ParseEnum(value, material.bounceRule);
    return name == "name";
}

static Materials ReadAll() {
    constexpr const char* file = "physics-materials";
    Materials all;
    XmlElement root;
    Content::Read(file, root);
    for (const XmlElement& element : root.children) {
        const std::string* name = element.Attribute("name");
        auto material = std::make_shared<PhysicsMaterial>(name ? *name : "");
        all[material->Name()] = material;
        for (const auto& [attribute, value] : element.attributes)
            if (!Set(*material, attribute, value))
                Content::Report(Str(file, ".xml"), element.line, Str("no ", attribute, " '", value, "'"));
    }
    return all;
}

static Materials& All() {
    static PerRun<std::shared_ptr<Materials>> all;
    if (!*all) *all = std::make_shared<Materials>(ReadAll());
    return **all;
}

bool PhysicsMaterial::Exists(std::string_view name) {
    return All().contains(name);
}

std::shared_ptr<const PhysicsMaterial> PhysicsMaterial::Find(std::string_view name) {
    auto found = All().find(name);
    if (found != All().end()) return found->second;
    Log::Error(Str("there is no physics material '", name, "'"));
    return std::make_shared<PhysicsMaterial>();
}

float PhysicsMaterial::Combine(Rule rule, float a, float b) {
    switch (rule) {
        case Rule::Average:
            return (a + b) / 2;
        case Rule::Minimum:
            return std::min(a, b);
        case Rule::Multiply:
            return a * b;
        case Rule::Maximum:
            return std::max(a, b);
    }
    return a;
}

}  // namespace engine
