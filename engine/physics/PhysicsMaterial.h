#pragma once
// How things slide and bounce, by name from content/physics-materials.xml:
//
//     <materials>
//         <material name="Ball" friction="0.3" bounciness="0.6" frictionRule="Average" bounceRule="Maximum"/>
//     </materials>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/EnumNames.h"

namespace engine {

class PhysicsMaterial {
public:
    // How the values of two touching colliders are combined. If their rules differ, the later one in this list is used.
    enum class Rule : char { Average, Minimum, Multiply, Maximum };

    float friction = 0.6f;
    float bounciness = 0;
    Rule frictionRule = Rule::Average;
    Rule bounceRule = Rule::Average;

    explicit PhysicsMaterial(std::string_view name = {}) : name_(name) {}
    // Always the same object for a name. An unknown name is an error in the log, and gives the initial values above.
    static std::shared_ptr<const PhysicsMaterial> Find(std::string_view name);
    static bool Exists(std::string_view name);
    const std::string& Name() const { return name_; }

    static float Combine(Rule rule, float a, float b);

private:
    std::string name_;
};

template <>
struct EnumNames<PhysicsMaterial::Rule> {
    using Rule = PhysicsMaterial::Rule;
    static constexpr EnumName<Rule> names[] = {{"Average", Rule::Average},
                                               {"Minimum", Rule::Minimum},
                                               {"Multiply", Rule::Multiply},
                                               {"Maximum", Rule::Maximum}};
};

}  // namespace engine
