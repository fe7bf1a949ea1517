#pragma once
// Numbers and colours that differ from particle to particle.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/draw/effects/Curve.h"

namespace engine {

// A number between two limits. Authored as "2" or "1 3".
struct ParticleRange {
    float low = 0, high = 0;
    constexpr ParticleRange() = default;
    constexpr ParticleRange(float value) : low(value), high(value) {}
    constexpr ParticleRange(float low, float high) : low(low), high(high) {}
    constexpr float At(float chance) const { return low + (high - low) * chance; }
    bool operator==(const ParticleRange&) const = default;
};

enum class ParticleColorMode { Color, Gradient, TwoColors, TwoGradients };

// Authored as "#FFCC00", "#FFCC00 | #FF0000", "0 #FFFFFF; 1 #FFFFFF00", or two of the latter with a "|" between them.
struct ParticleColor {
    ParticleColorMode mode = ParticleColorMode::Color;
    Color colorMin, colorMax;  // a single colour is colorMin
    ColorCurve gradientMin, gradientMax;

    ParticleColor() = default;
    ParticleColor(const Color& color) : colorMin(color), colorMax(color) {}
    // `time` and `chance` go from 0 to 1; `chance` blends between the two colours or gradients.
    Color At(float time, float chance) const;
    bool operator==(const ParticleColor&) const = default;
};

template <>
struct FieldTraits<ParticleRange> {
    static bool Parse(const FieldSource& source, ParticleRange& range);
    static std::string Text(const ParticleRange& range);
};
template <>
struct FieldTraits<ParticleColor> {
    static bool Parse(const FieldSource& source, ParticleColor& color);
    static std::string Text(const ParticleColor& color);
};

}  // namespace engine
