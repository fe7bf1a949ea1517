#pragma once
// A light in the scene. The strongest directional one is the sun: it shines along +z of its object, everywhere, and
// alone casts shadows. Point lights reach as far as their range; the four nearest ones count.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

enum class LightType { Directional, Point };
template <>
struct EnumNames<LightType> {
    static constexpr EnumName<LightType> names[] = {{"Directional", LightType::Directional},
                                                    {"Point", LightType::Point}};
};
enum class LightShadows { Off, Hard, Soft };
template <>
struct EnumNames<LightShadows> {
    static constexpr EnumName<LightShadows> names[] = {
        {"Off", LightShadows::Off}, {"Hard", LightShadows::Hard}, {"Soft", LightShadows::Soft}};
};

class Light : public Component {
public:
    Light();
    ~Light() override;

    LightType type = LightType::Directional;
    Color color;
    float intensity = 1;
    float range = 10;
    LightShadows shadows = LightShadows::Off;
    float shadowStrength = 1;

    static const std::vector<Light*>& All();
    static Light* Sun();  // nullptr when none is live
};

}  // namespace engine
