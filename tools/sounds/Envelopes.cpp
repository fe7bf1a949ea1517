// How loudness, pitch or brightness change over time.
#include <algorithm>
#include <cmath>

#include "tools/sounds/BuiltIns.h"

namespace sounds {

namespace {

// Goes from point to point. After the last one, the level stays; if it is 0, the signal ends.
template <class Blend>
Value Points(Call& call, Blend blend) {
    if (call.points.empty()) call.Fail("an envelope needs a point");
    std::vector<std::pair<double, double>> points = call.points;
    for (size_t i = 1; i < points.size(); ++i)
        if (points[i].first < points[i - 1].first) call.Fail("the points of an envelope are out of order");
    const double length = points.back().second == 0 && points.size() > 1 ? points.back().first : kEndless;
    return MakeSignal(length, [points, blend](size_t size) {
        Wave wave(size);
        size_t next = 0;
        for (size_t i = 0; i < size; ++i) {
            const double time = static_cast<double>(i) / kRate;
            while (next < points.size() && points[next].first <= time) ++next;
            if (next == 0) {
                wave.left[i] = static_cast<float>(points[0].second);
            } else if (next == points.size()) {
                wave.left[i] = static_cast<float>(points.back().second);
            } else {
                const auto& [fromTime, from] = points[next - 1];
                const auto& [toTime, to] = points[next];
                wave.left[i] = static_cast<float>(blend(from, to, (time - fromTime) / (toTime - fromTime)));
            }
        }
        return wave;
    });
}

Value Line(Call& call) {
    return Points(call, [](double from, double to, double k) { return from + (to - from) * k; });
}

// For pitches and loudness: changes that sound even. Levels below 0.001 count as 0.001.
Value Curve(Call& call) {
    return Points(call, [](double from, double to, double k) {
        from = std::max(from, 0.001);
        const float way = std::pow(static_cast<float>(std::max(to, 0.001) / from), static_cast<float>(k));
        return from * static_cast<double>(way);
    });
}

// Rises within `attack`, then fades out in `ring` seconds.
Value Decay(Call& call) {
    const double ring = call.Number(0), attack = std::max(call.Number(1), 0.0005);
    return MakeSignal(attack + ring, [ring, attack](size_t size) {
        Wave wave(size);
        const size_t rise = ToSamples(attack);
        const double fade = std::exp(-6.908 / (ring * kRate));
        double level = 1;
        for (size_t i = 0; i < size; ++i) {
            if (i < rise) {
                wave.left[i] = static_cast<float>(i) / static_cast<float>(rise);
            } else {
                wave.left[i] = static_cast<float>((level - 0.001) / 0.999);
                level *= fade;
            }
        }
        return wave;
    });
}

// Rises, stays and falls smoothly.
Value Swell(Call& call) {
    const double rise = call.Number(0), hold = call.Number(1), fall = call.Number(2);
    return MakeSignal(rise + hold + fall, [rise, hold, fall](size_t size) {
        Wave wave(size);
        for (size_t i = 0; i < size; ++i) {
            const double time = static_cast<double>(i) / kRate;
            double k = 1;
            if (time < rise)
                k = time / rise;
            else if (time > rise + hold)
                k = std::max(0.0, 1 - (time - rise - hold) / fall);
            wave.left[i] = 0.5f - 0.5f * std::cos(static_cast<float>(k) * 3.1415927f);
        }
        return wave;
    });
}

}  // namespace

BuiltInList Envelopes() {
    return {
        {"line", {"...", Line, {}}},
        {"curve", {"...", Curve, {}}},
        {"decay", {"ring, attack = 0.001", Decay, {}}},
        {"swell", {"rise, hold = 0, fall = 0.1", Swell, {}}},
    };
}

}  // namespace sounds
