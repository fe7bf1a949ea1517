#include "engine/draw/effects/Curve.h"

#include "engine/scene/Type.h"

namespace engine {

namespace {

// Blends the keys before and after `time`.
template <class Keys, class Mix>
auto Between(const Keys& keys, float time, const Mix& mix) {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) ++next;
    const auto &a = keys[next ? next - 1 : 0], &b = keys[next < keys.size() ? next : next - 1];
    return mix(a, b, b.time > a.time ? Clamp01((time - a.time) / (b.time - a.time)) : 0.0f);
}

// Splits "0.5 VALUE" into the time and the text of the value.
bool SplitKey(const std::string& text, float& time, std::string_view& rest) {
    std::string_view part = Trim(text);
    size_t space = part.find(' ');
    if (space == part.npos || !Parse(part.substr(0, space), time)) return false;
    rest = Trim(part.substr(space));
    return true;
}

}  // namespace

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    return Between(keys, time, [](const Key& a, const Key& b, float t) { return Lerp(a.value, b.value, t); });
}

Color ColorCurve::At(float time) const {
    Color color;
    if (!colors.empty())
        color = Between(colors, time,
                        [](const ColorKey& a, const ColorKey& b, float t) { return Lerp(a.color, b.color, t); });
    color.a = 1;
    if (!alphas.empty())
        color.a = Between(alphas, time,
                          [](const AlphaKey& a, const AlphaKey& b, float t) { return Lerp(a.alpha, b.alpha, t); });
    return color;
}

bool FieldTraits<Curve>::Parse(const FieldSource& source, Curve& curve) {
    curve.keys.clear();
    float alone;
    if (engine::Parse(source.Text(), alone)) return curve = Curve(alone), true;
    for (const std::string& part : Split(source.Text(), ';')) {
        Curve::Key key;
        std::string_view value;
        if (!SplitKey(part, key.time, value) || !engine::Parse(value, key.value)) return source.Fail("not a curve");
        curve.keys.push_back(key);
    }
    return true;
}

std::string FieldTraits<Curve>::Text(const Curve& curve) {
    std::string text;
    for (const Curve::Key& key : curve.keys) text += Str(text.empty() ? "" : "; ", key.time, " ", key.value);
    return text;
}

bool ColorCurve::Read(std::string_view text) {
    Color color;
    if (ParseColor(Trim(text), color)) return *this = ColorCurve(color), true;
    *this = {};
    for (const std::string& part : Split(text, ';')) {
        float time;
        std::string_view value;
        if (!SplitKey(part, time, value) || !ParseColor(value, color)) return false;
        colors.push_back({time, color});
        alphas.push_back({time, color.a});
    }
    return true;
}

bool FieldTraits<ColorCurve>::Parse(const FieldSource& source, ColorCurve& gradient) {
    return gradient.Read(source.Text()) || source.Fail("not a run of colours");
}

std::string FieldTraits<ColorCurve>::Text(const ColorCurve& gradient) {
    std::string text;
    for (const ColorCurve::ColorKey& key : gradient.colors)
        text += Str(text.empty() ? "" : "; ", key.time, " ", key.color.r, " ", key.color.g, " ", key.color.b);
    return text;
}

}  // namespace engine
