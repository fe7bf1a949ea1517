// Filters: dull, thin, nasal, like a voice, or distorted.
#include <algorithm>
#include <cmath>
#include <map>

#include "tools/sounds/BuiltIns.h"

namespace sounds {

namespace {

constexpr double kHalfTurn = 3.141592653589793;

// One filter with three outputs. It stays stable while its pitch changes.
struct Tuned {
    double g = 0, k = 1, a = 0;
    double state1 = 0, state2 = 0;
    double low = 0, band = 0, high = 0;

    void Tune(double pitch, double narrow, double stretch = 1) {
        g = std::tan(kHalfTurn * std::clamp(pitch / kRate, 0.0002, 0.48)) * stretch;
        k = 1 / narrow;
        a = 1 / (1 + g * (g + k));
    }
    void Step(double in) {
        const double rest = in - state2;
        band = a * (state1 + g * rest);
        low = state2 + g * band;
        high = in - k * band - low;
        state1 = 2 * band - state1;
        state2 = 2 * low - state2;
    }
};

// Runs a filter over every channel; `out` selects the sample from its outputs.
template <class Out>
Value Filter(const SignalPtr& in, double tail, const Value& pitch, const Value& narrow, double stretch, Out out) {
    return MakeSignal(in->length + tail, [=](size_t size) {
        Wave wave = in->Render(size);
        const Control pitches(pitch, size), narrows(narrow, size);
        const bool constant = pitches.IsConstant() && narrows.IsConstant();
        wave.EachChannel([&](std::vector<float>& samples) {
            Tuned filter;
            for (size_t i = 0; i < samples.size(); ++i) {
                if (i == 0 || !constant) filter.Tune(pitches[i], std::max(narrows[i], 0.05f), stretch);
                const double sample = samples[i];
                filter.Step(sample);
                samples[i] = static_cast<float>(out(filter, sample));
            }
        });
        return wave;
    });
}

Value Low(Call& call) {
    return Filter(call.Signal(0), 0.01, call.values[1], call.values[2], 1,
                  [](const Tuned& f, double) { return f.low; });
}

Value High(Call& call) {
    return Filter(call.Signal(0), 0.01, call.values[1], call.values[2], 1,
                  [](const Tuned& f, double) { return f.high; });
}

Value Band(Call& call) {
    return Filter(call.Signal(0), 0.01, call.values[1], call.values[2], 1,
                  [](const Tuned& f, double) { return f.k * f.band; });
}

// Changes the level of everything above the pitch by `gain` dB.
Value Treble(Call& call) {
    const double gain = std::pow(10, call.Number(2) / 40);
    return Filter(call.Signal(0), 0, call.values[1], 0.7, std::sqrt(gain), [gain](const Tuned& f, double in) {
        return gain * gain * in + f.k * (1 - gain) * gain * f.band + (1 - gain * gain) * f.low;
    });
}

// Makes a body, such as a case, a post or a tin, resonate with the sound.
Value Body(Call& call) {
    const std::vector<double> pitches = call.Numbers(1);
    const double ring = call.Number(2);
    return MakeSignal(call.Signal(0)->length + ring, [in = call.Signal(0), pitches, ring](size_t size) {
        Wave wave = in->Render(size);
        wave.EachChannel([&](std::vector<float>& samples) {
            std::vector<float> sum(samples.size());
            for (double pitch : pitches) {
                Tuned filter;
                filter.Tune(pitch, std::max(0.5, pitch * ring / 2.2));
                for (size_t i = 0; i < samples.size(); ++i) {
                    filter.Step(samples[i]);
                    sum[i] += static_cast<float>(filter.band);
                }
            }
            samples = std::move(sum);
        });
        return wave;
    });
}

// The resonances of a mouth, and their levels.
constexpr size_t kFormants = 5;
struct Formants {
    double pitch[kFormants];
    double level[kFormants];
};

const Formants& FormantsOf(char vowel, const Call& call) {
    static const std::map<char, Formants> all = {
        {'a', {{760, 1220, 2550, 3500, 4700}, {1, 0.80, 0.36, 0.22, 0.09}}},
        {'e', {{540, 1800, 2500, 3500, 4700}, {1, 0.65, 0.45, 0.24, 0.09}}},
        {'i', {{310, 2200, 2950, 3600, 4700}, {1, 0.45, 0.40, 0.24, 0.09}}},
        {'o', {{510, 860, 2450, 3300, 4500}, {1, 0.75, 0.24, 0.15, 0.06}}},
        {'u', {{360, 740, 2250, 3200, 4500}, {1, 0.55, 0.14, 0.09, 0.04}}},
        {'m', {{240, 1050, 2200, 3200, 4500}, {0.6, 0.06, 0.03, 0.01, 0}}},
    };
    const auto found = all.find(vowel);
    if (found == all.end()) call.Fail("the vowels are a, e, i, o, u and m");
    return found->second;
}

// Makes a sound speak vowels, one after the other within `over` seconds. A small `size` is a small head.
Value Vowel(Call& call) {
    std::vector<Formants> vowels;
    for (char vowel : call.Text(1)) vowels.push_back(FormantsOf(vowel, call));
    if (vowels.empty()) call.Fail("a vowel is needed here");
    const double over = call.Number(2), size = call.Number(3);
    return MakeSignal(call.Signal(0)->length, [in = call.Signal(0), vowels, over, size](size_t count) {
        Wave wave = in->Render(count);
        wave.EachChannel([&](std::vector<float>& samples) {
            Tuned filters[kFormants];
            double levels[kFormants] = {};
            for (size_t i = 0; i < samples.size(); ++i) {
                if (i % 128 == 0 && (i == 0 || vowels.size() > 1)) {
                    const double at = std::clamp(static_cast<double>(i) / kRate / over, 0.0, 1.0) *
                                      static_cast<double>(vowels.size() - 1);
                    const size_t first = static_cast<size_t>(at);
                    const Formants &from = vowels[first], &to = vowels[std::min(first + 1, vowels.size() - 1)];
                    const double k = at - static_cast<double>(first);
                    for (size_t n = 0; n < kFormants; ++n) {
                        const double pitch = std::lerp(from.pitch[n], to.pitch[n], k) / size;
                        filters[n].Tune(pitch, pitch / (80 + pitch * 0.05));
                        levels[n] = std::lerp(from.level[n], to.level[n], k) * filters[n].k * (n % 2 ? -1 : 1);
                    }
                }
                double sum = 0;
                for (size_t n = 0; n < kFormants; ++n) {
                    filters[n].Step(samples[i]);
                    sum += levels[n] * filters[n].band;
                }
                samples[i] = static_cast<float>(sum);
            }
        });
        return wave;
    });
}

// Soft distortion: warm at 1, harsh at 10.
Value Drive(Call& call) {
    const float amount = static_cast<float>(std::max(call.Number(1), 0.01));
    return MakeSignal(call.Signal(0)->length, [in = call.Signal(0), amount](size_t size) {
        Wave wave = in->Render(size);
        wave.EachChannel([amount](std::vector<float>& samples) {
            for (float& sample : samples) sample = std::tanh(sample * amount) / std::tanh(amount);
        });
        return wave;
    });
}

}  // namespace

BuiltInList Filters() {
    return {
        {"low", {"in, pitch, narrow = 0.7", Low, {}}},   {"high", {"in, pitch, narrow = 0.7", High, {}}},
        {"band", {"in, pitch, narrow = 1", Band, {}}},   {"treble", {"in, pitch, gain", Treble, {}}},
        {"body", {"in, pitches, ring = 0.2", Body, {}}}, {"vowel", {"in, vowels, over = 1, size = 1", Vowel, {}}},
        {"drive", {"in, amount = 1", Drive, {}}},
    };
}

}  // namespace sounds
