#pragma once
// A number, or a colour, that changes while `time` goes from 0 to 1. Authored as pairs of a time and a value, such as
// "0 1; 0.3 2; 1 0" and "0 #FFCC00; 1 #FFCC0000".
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class FieldSource;
template <class T>
struct FieldTraits;

struct Curve {
    struct Key {
        float time, value;
        bool operator==(const Key&) const = default;
    };
    std::vector<Key> keys;  // sorted by time, with straight lines between them

    Curve() = default;
    Curve(float value) : keys{{0, value}} {}
    Curve(float from, float to) : keys{{0, from}, {1, to}} {}
    float At(float time) const;  // 0 without keys
    bool IsEmpty() const { return keys.empty(); }
    bool operator==(const Curve&) const = default;
};

struct ColorCurve {
    struct ColorKey {
        float time;
        Color color;  // its alpha is ignored
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        float time, alpha;
        bool operator==(const AlphaKey&) const = default;
    };
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;

    ColorCurve() = default;
    ColorCurve(const Color& color) : ColorCurve(color, color) {}
    ColorCurve(const Color& from, const Color& to) : colors{{0, from}, {1, to}}, alphas{{0, from.a}, {1, to.a}} {}
    Color At(float time) const;  // white without keys
    bool Read(std::string_view text);
    bool operator==(const ColorCurve&) const = default;
};

template <>
struct FieldTraits<Curve> {
    static bool Parse(const FieldSource& source, Curve& curve);
    static std::string Text(const Curve& curve);
};
template <>
struct FieldTraits<ColorCurve> {
    static bool Parse(const FieldSource& source, ColorCurve& gradient);
    static std::string Text(const ColorCurve& gradient);
};

}  // namespace engine
