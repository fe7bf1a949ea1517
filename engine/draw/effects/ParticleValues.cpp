#include "engine/draw/effects/ParticleValues.h"

#include "engine/scene/Type.h"

namespace engine {

Color ParticleColor::At(float time, float chance) const {
    switch (mode) {
        case ParticleColorMode::Color:
            return colorMin;
        case ParticleColorMode::TwoColors:
            return Lerp(colorMin, colorMax, chance);
        case ParticleColorMode::Gradient:
            return gradientMin.At(time);
        default:
            return Lerp(gradientMin.At(time), gradientMax.At(time), chance);
    }
}

bool FieldTraits<ParticleRange>::Parse(const FieldSource& source, ParticleRange& range) {
    if (engine::Parse(source.Text(), range.low)) return range.high = range.low, true;
    float ends[2];
    if (!ParseFloats(source.Text(), ends, 2)) return source.Fail("neither a number nor two");
    range = {ends[0], ends[1]};
    return true;
}

std::string FieldTraits<ParticleRange>::Text(const ParticleRange& range) {
    return range.low == range.high ? ToText(range.low) : Str(range.low, " ", range.high);
}

bool FieldTraits<ParticleColor>::Parse(const FieldSource& source, ParticleColor& color) {
    std::vector<std::string> ends = Split(source.Text(), '|');
    ends.push_back(ends[0]);
    if (ParseColor(Trim(ends[0]), color.colorMin) && ParseColor(Trim(ends[1]), color.colorMax)) {
        color.mode = ends.size() > 2 ? ParticleColorMode::TwoColors : ParticleColorMode::Color;
        return true;
    }
    color.mode = ends.size() > 2 ? ParticleColorMode::TwoGradients : ParticleColorMode::Gradient;
    return color.gradientMin.Read(ends[0]) && color.gradientMax.Read(ends[1]) ? true
                                                                              : source.Fail("not a run of colours");
}

std::string FieldTraits<ParticleColor>::Text(const ParticleColor& color) {
    bool gradient = color.mode == ParticleColorMode::Gradient || color.mode == ParticleColorMode::TwoGradients;
    return gradient ? FieldTraits<ColorCurve>::Text(color.gradientMin) : FieldTraits<ColorCurve>::Text(color.colorMin);
}

}  // namespace engine
