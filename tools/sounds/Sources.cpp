// Sound sources: oscillators, noise, and bodies that are struck or plucked.
#include <algorithm>
#include <array>
#include <cmath>

#include "tools/sounds/BuiltIns.h"

namespace sounds {

namespace {

constexpr double kTurn = 6.283185307179586;

// A sine from a table; `turns` is the phase.
float Sine(double turns) {
    static const std::array<float, 8193> table = [] {
        std::array<float, 8193> result{};
        for (int i = 0; i <= 8192; ++i) result[static_cast<size_t>(i)] = static_cast<float>(std::sin(kTurn * i / 8192));
        return result;
    }();
    const double at = (turns - std::floor(turns)) * 8192;
    const size_t i = std::min<size_t>(static_cast<size_t>(at), 8191);
    return table[i] + (table[i + 1] - table[i]) * static_cast<float>(at - static_cast<double>(i));
}

// Smooths the edges of saws and pulses, to avoid aliasing.
double Edge(double turns, double step) {
    if (turns < step) {
        const double x = turns / step;
        return x + x - x * x - 1;
    }
    if (turns > 1 - step) {
        const double x = (turns - 1) / step;
        return x * x + x + x + 1;
    }
    return 0;
}

// `shape` computes a sample from the phase, 0 to 1, and its step to the next sample.
template <class Shape>
Value Oscillator(Call& call, Shape shape) {
    const double start = call.evaluator.random.NextDouble();
    return MakeSignal(kEndless, [pitch = call.values[0], start, shape](size_t size) {
        Wave wave(size);
        const Control pitches(pitch, size);
        double at = start;
        for (size_t i = 0; i < size; ++i) {
            const double step = std::clamp(pitches[i] / kRate, 0.0f, 0.49f);
            wave.left[i] = static_cast<float>(shape(at, step));
            at += step;
            if (at >= 1) at -= 1;
        }
        return wave;
    });
}

// `phase`, in turns, is added to the sine's own: with another sine there, it sounds like bells or growls.
Value SineWave(Call& call) {
    call.Signal(0);
    return MakeSignal(kEndless, [pitch = call.values[0], phase = call.values[1]](size_t size) {
        Wave wave(size);
        const Control pitches(pitch, size), phases(phase, size);
        double at = 0;
        for (size_t i = 0; i < size; ++i) {
            wave.left[i] = Sine(at + phases[i]);
            at += pitches[i] / kRate;
            if (at >= 1) at -= 1;
        }
        return wave;
    });
}

Value Saw(Call& call) {
    return Oscillator(call, [](double at, double step) { return 2 * at - 1 - Edge(at, step); });
}

Value Triangle(Call& call) {
    return Oscillator(call, [](double at, double) { return 1 - 4 * std::abs(at - 0.5); });
}

Value Pulse(Call& call) {
    return Oscillator(call, [width = std::clamp(call.Number(1), 0.02, 0.98)](double at, double step) {
        double other = at - width;
        if (other < 0) other += 1;
        return (at < width ? 1.0 : -1.0) + Edge(at, step) - Edge(other, step) + 1 - 2 * width;
    });
}

template <class Next>
Value Random(Call& call, Next next) {
    return MakeSignal(kEndless, [random = call.NewRandom(), next](size_t size) {
        Wave wave(size);
        engine::Random own = random;
        auto step = next;
        for (float& sample : wave.left) sample = step(own);
        return wave;
    });
}

float Even(engine::Random& random) {
    return static_cast<float>(static_cast<int32_t>(random.Next())) / 2147483648.0f;
}

Value Noise(Call& call) {
    return Random(call, [](engine::Random& random) { return Even(random); });
}

// Pink noise: every octave is equally loud, as in wind, rain and crowds.
Value Pink(Call& call) {
    return Random(call, [a = 0.0f, b = 0.0f, c = 0.0f](engine::Random& random) mutable {
        const float white = Even(random);
        a = 0.99765f * a + white * 0.0990460f;
        b = 0.96300f * b + white * 0.2965164f;
        c = 0.57000f * c + white * 1.0526913f;
        return (a + b + c + white * 0.1848f) * 0.25f;
    });
}

// Single clicks of random strength, `rate` per second: drops, crackle, sparks.
Value Clicks(Call& call) {
    const float chance = static_cast<float>(call.Number(0) / kRate);
    return Random(call, [chance](engine::Random& random) { return random.Value() < chance ? Even(random) : 0.0f; });
}

// Changes smoothly between random values from -1 to 1, with `rate` of them per second.
Value Drift(Call& call) {
    const double step = call.Number(0) / kRate;
    return Random(call, [step, from = 0.0f, to = 0.0f, at = 1.0](engine::Random& random) mutable {
        if (at >= 1) {
            at -= 1;
            from = to;
            to = Even(random);
        }
        const float k = static_cast<float>(at * at * (3 - 2 * at));
        at += step;
        return from + (to - from) * k;
    });
}

// A struck body with several partials, each with its own decay: metal, wood, glass, skin.
Value Struck(Call& call) {
    struct Partial {
        double turns, fade, level;
    };
    const double pitch = call.Number(0), ring = call.Number(2), damp = call.Number(3), soft = call.Number(4);
    std::vector<Partial> partials;
    for (double ratio : call.Numbers(1)) {
        if (pitch * ratio > kRate * 0.45) continue;
        const double own = ring / std::pow(ratio, damp);
        partials.push_back({pitch * ratio / kRate, std::exp(-6.908 / (own * kRate)), std::pow(ratio, -soft)});
    }
    return MakeSignal(ring, [partials, ring](size_t size) {
        Wave wave(size);
        for (const Partial& partial : partials) {
            // A damped rotating vector: one complex multiplication for each sample.
            const double c = std::cos(kTurn * partial.turns) * partial.fade,
                         s = std::sin(kTurn * partial.turns) * partial.fade;
            double x = partial.level, y = 0;
            for (float& sample : wave.left) {
                sample += static_cast<float>(y);
                const double next = x * c - y * s;
                y = x * s + y * c;
                x = next;
            }
        }
        const size_t fade = std::min(size, ToSamples(ring) / 10);
        for (size_t i = 0; i < fade && ToSamples(ring) <= size; ++i)
            wave.left[size - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
        return wave;
    });
}

// A plucked string: noise in a feedback loop with a low-pass filter.
Value Pluck(Call& call) {
    const double pitch = std::max(20.0, call.Number(0)), ring = call.Number(1),
                 bright = std::clamp(call.Number(2), 0.0, 1.0);
    return MakeSignal(ring, [pitch, ring, bright, random = call.NewRandom()](size_t size) {
        engine::Random own = random;
        const double blend = 0.5 * (1 - bright) + 0.02;  // of the loop's filter, which also delays by this many samples
        const double delay = kRate / pitch - blend;
        const size_t whole = static_cast<size_t>(delay - 0.3);
        const double rest = delay - static_cast<double>(whole);
        const double pass = (1 - rest) / (1 + rest);
        const double gain = std::pow(0.001, 1 / (pitch * ring));
        std::vector<double> loop(whole);
        double smooth = 0, mean = 0;
        for (double& sample : loop) {
            smooth += (Even(own) - smooth) * (0.15 + 0.85 * bright);
            sample = smooth;
            mean += smooth / static_cast<double>(whole);
        }
        for (double& sample : loop) sample -= mean;
        Wave wave(size);
        double before = 0, passIn = 0, passOut = 0;
        size_t at = 0;
        for (float& sample : wave.left) {
            const double out = loop[at];
            sample = static_cast<float>(out);
            const double dull = (out + (before - out) * blend) * gain;
            before = out;
            passOut = pass * (dull - passOut) + passIn;
            passIn = dull;
            loop[at] = passOut;
            at = at + 1 == whole ? 0 : at + 1;
        }
        return wave;
    });
}

}  // namespace

BuiltInList Sources() {
    return {
        {"sine", {"pitch, phase = 0", SineWave, {}}},
        {"triangle", {"pitch", Triangle, {}}},
        {"saw", {"pitch", Saw, {}}},
        {"pulse", {"pitch, width = 0.5", Pulse, {}}},
        {"noise", {"", Noise, {}}},
        {"pink", {"", Pink, {}}},
        {"clicks", {"rate", Clicks, {}}},
        {"drift", {"rate", Drift, {}}},
        {"struck", {"pitch, partials = 1, ring = 0.5, damp = 0.5, soft = 1", Struck, {}}},
        {"pluck", {"pitch, ring = 1, bright = 0.5", Pluck, {}}},
    };
}

}  // namespace sounds
