// Where a sound is: near or far, left or right, in a room or a stadium.
#include <algorithm>
#include <array>
#include <cmath>

#include "tools/sounds/BuiltIns.h"

namespace sounds {

namespace {

class Delay {
public:
    explicit Delay(size_t size) : samples_(std::max<size_t>(size, 1)) {}
    float Oldest() const { return samples_[at_]; }
    void Push(float sample) {
        samples_[at_] = sample;
        at_ = at_ + 1 == samples_.size() ? 0 : at_ + 1;
    }

private:
    std::vector<float> samples_;
    size_t at_ = 0;
};

// Sixteen echoes, each of which feeds all others equally. If they mostly fed themselves, it would sound like a spring.
class Room {
public:
    Room(double ring, double size, double bright) : damp_(static_cast<float>(std::clamp(1 - bright, 0.0, 0.95))) {
        static constexpr double kLengths[kLines] = {0.0233, 0.0521, 0.0317, 0.0677, 0.0409, 0.0271, 0.0593, 0.0367,
                                                    0.0719, 0.0443, 0.0293, 0.0557, 0.0251, 0.0631, 0.0487, 0.0341};
        static constexpr double kBlur[] = {0.0047, 0.0036, 0.0127, 0.0093};
        for (double length : kLengths) {
            lines_.emplace_back(ToSamples(length * size));
            gains_.push_back(static_cast<float>(std::pow(0.001, length * size / ring)));
        }
        for (double length : kBlur) blur_.emplace_back(ToSamples(length * std::min(size, 1.0)));
    }

    void Step(float in, float& left, float& right) {
        for (Delay& delay : blur_) {
            const float old = delay.Oldest();
            const float fresh = in - 0.6f * old;
            delay.Push(fresh);
            in = old + 0.6f * fresh;
        }
        std::array<float, kLines> out{};
        for (size_t i = 0; i < kLines; ++i) {
            dull_[i] += (lines_[i].Oldest() - dull_[i]) * (1 - damp_);
            out[i] = dull_[i] * gains_[i];
        }
        left = (out[0] - out[2] + out[4] + out[6] - out[8] + out[10] - out[12] - out[14]) * 0.707f;
        right = (out[1] + out[3] - out[5] + out[7] - out[9] - out[11] - out[13] + out[15]) * 0.707f;
        // Four rounds of sums and differences add a quarter of each line to every line.
        for (int round = 0; round < 4; ++round) {
            const std::array<float, kLines> before = out;
            for (size_t i = 0; i < kLines / 2; ++i) {
                out[2 * i] = before[i] + before[i + kLines / 2];
                out[2 * i + 1] = before[i] - before[i + kLines / 2];
            }
        }
        for (size_t i = 0; i < kLines; ++i) lines_[i].Push(out[i] * 0.25f + (i % 3 ? in : -in));
    }

private:
    static constexpr size_t kLines = 16;
    float damp_;
    std::vector<Delay> lines_, blur_;
    std::vector<float> gains_;
    std::array<float, kLines> dull_{};
};

Value Reverb(Call& call) {
    const SignalPtr in = call.Signal(0);
    const double ring = std::max(call.Number(1), 0.05), bright = call.Number(3), size = call.Number(4);
    const double wait = call.Number(5);
    const float wet = static_cast<float>(call.Number(2));
    const bool stereo = call.evaluator.stereo;
    return MakeSignal(in->length + ring + wait, [=](size_t count) {
        Wave wave = in->Render(count);
        if (stereo) wave.Widen();
        Room room(ring, size, bright);
        Delay before(ToSamples(wait));
        for (size_t i = 0; i < count; ++i) {
            before.Push(wave.IsStereo() ? (wave.left[i] + wave.right[i]) * 0.5f : wave.left[i]);
            float left = 0, right = 0;
            room.Step(before.Oldest(), left, right);
            if (wave.IsStereo()) {
                wave.left[i] += left * wet;
                wave.right[i] += right * wet;
            } else {
                wave.left[i] += (left + right) * wet * 0.7f;
            }
        }
        return wave;
    });
}

// Repeats, each softer by the factor `again` and duller than the last; in stereo they change sides.
Value Echo(Call& call) {
    const SignalPtr in = call.Signal(0);
    const double time = std::max(call.Number(1), 0.001);
    const float again = static_cast<float>(std::clamp(call.Number(2), 0.001, 0.95));
    const float wet = static_cast<float>(call.Number(3));
    const bool stereo = call.evaluator.stereo;
    const double repeats = std::min(40.0, std::log(0.001) / std::log(again));
    return MakeSignal(in->length + time * (1 + repeats), [=](size_t size) {
        Wave wave = in->Render(size);
        if (stereo) wave.Widen();
        Delay left(ToSamples(time)), right(ToSamples(time));
        float dullLeft = 0, dullRight = 0;
        for (size_t i = 0; i < size; ++i) {
            dullLeft += (left.Oldest() - dullLeft) * 0.6f;
            if (!wave.IsStereo()) {
                left.Push(wave.left[i] + dullLeft * again);
                wave.left[i] += dullLeft * wet;
                continue;
            }
            dullRight += (right.Oldest() - dullRight) * 0.6f;
            left.Push((wave.left[i] + wave.right[i]) * 0.5f + dullRight * again);
            right.Push(dullLeft);
            wave.left[i] += dullLeft * wet;
            wave.right[i] += dullRight * wet * again;
        }
        return wave;
    });
}

// -1 is left, 1 is right. Does nothing in a mono sound.
Value Pan(Call& call) {
    if (!call.evaluator.stereo) return call.Signal(0);
    return MakeSignal(call.Signal(0)->length, [in = call.Signal(0), place = call.values[1]](size_t size) {
        Wave wave = in->Render(size);
        wave.Widen();
        const Control places(place, size);
        for (size_t i = 0; i < size; ++i) {
            const float angle = (std::clamp(places[i], -1.0f, 1.0f) + 1) * 0.7853982f;
            wave.left[i] *= std::cos(angle) * 1.4142f;
            wave.right[i] *= std::sin(angle) * 1.4142f;
        }
        return wave;
    });
}

Value At(Call& call) {
    const double time = call.Number(0);
    return MakeSignal(call.Signal(1)->length + time, [in = call.Signal(1), time](size_t size) {
        Wave wave(size);
        const size_t start = std::min(size, ToSamples(time));
        wave.Add(in->Render(size - start), start);
        return wave;
    });
}

// `length` seconds of an endless signal, with the end blended into the beginning.
Value Bed(Call& call) {
    const double length = call.Number(1);
    return MakeSignal(length, [in = call.Signal(0), length](size_t size) {
        const size_t whole = ToSamples(length), overlap = std::min(whole / 2, ToSamples(1.5));
        Wave wave = in->Render(whole + overlap);
        wave.EachChannel([=](std::vector<float>& samples) {
            for (size_t i = 0; i < overlap; ++i) {
                const float angle = static_cast<float>(i) / static_cast<float>(overlap) * 1.5707963f;
                samples[i] = samples[i] * std::sin(angle) + samples[whole + i] * std::cos(angle);
            }
        });
        wave.Resize(size);
        return wave;
    });
}

}  // namespace

BuiltInList Spaces() {
    return {
        {"reverb", {"in, ring = 0.6, wet = 0.2, bright = 0.6, size = 0.7, wait = 0", Reverb, {}}},
        {"echo", {"in, time, again = 0.4, wet = 0.4", Echo, {}}},
        {"pan", {"in, place", Pan, {}}},
        {"at", {"time, in", At, {}}},
        {"bed", {"in, length", Bed, {}}},
    };
}

}  // namespace sounds
