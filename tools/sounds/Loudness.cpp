#include "tools/sounds/Loudness.h"

#include <algorithm>
#include <cmath>

namespace sounds {

namespace {

constexpr double kShared = -15;    // loudness in dB of a sound whose level is 0
constexpr float kTop = 0.89f;      // highest peak
constexpr double kMostPush = 1.6;  // short clicks may exceed the highest peak by this factor before they are limited

// The ear's sensitivity: bass fades out below 40 Hz, and above 1700 Hz sounds seem 4 dB louder.
struct Ear {
    double low = 0, slow = 0, bright = 0;
    double Step(double in) {
        low += (in - low) * 0.0054;
        slow += (in - low - slow) * 0.0054;
        const double firm = in - low - slow;
        bright += (firm - bright) * 0.21;
        return firm + (firm - bright) * 0.585;
    }
};

// Limits peaks with a gain that changes smoothly, and starts to change before the peak.
void Limit(Wave& wave, bool loops) {
    const size_t size = wave.Size(), reach = 100;
    if (wave.Peak() <= kTop || size < 4 * reach) {
        const float gain = std::min(1.0f, kTop / std::max(wave.Peak(), 1e-6f));
        wave.EachChannel([gain](std::vector<float>& samples) {
            for (float& sample : samples) sample *= gain;
        });
        return;
    }
    std::vector<float> least(size, 1.0f), smooth(size);
    const auto index = [size, loops](long i) -> long {
        const long count = static_cast<long>(size);
        return loops ? (i + count) % count : std::clamp(i, 0l, count - 1);
    };
    for (size_t i = 0; i < size; ++i) {
        const float peak = std::max(std::abs(wave.left[i]), wave.IsStereo() ? std::abs(wave.right[i]) : 0.0f);
        if (peak <= kTop) continue;
        for (long at = -static_cast<long>(reach); at <= static_cast<long>(reach); ++at) {
            float& gain = least[static_cast<size_t>(index(static_cast<long>(i) + at))];
            gain = std::min(gain, kTop / peak);
        }
    }
    double sum = 0;
    const long half = static_cast<long>(reach);
    for (long i = -half; i < half; ++i) sum += least[static_cast<size_t>(index(i))];
    for (long i = 0; i < static_cast<long>(size); ++i) {
        sum += least[static_cast<size_t>(index(i + half))];
        smooth[static_cast<size_t>(i)] = static_cast<float>(sum / static_cast<double>(2 * half + 1));
        sum -= least[static_cast<size_t>(index(i - half))];
    }
    wave.EachChannel([&smooth](std::vector<float>& samples) {
        for (size_t i = 0; i < samples.size(); ++i) samples[i] *= smooth[i];
    });
}

}  // namespace

double Loudness(const Wave& wave) {
    const size_t window = ToSamples(0.2);
    std::vector<double> power(wave.Size());
    Wave copy = wave;
    copy.EachChannel([&power](std::vector<float>& samples) {
        Ear ear;
        for (size_t i = 0; i < samples.size(); ++i) {
            const double heard = ear.Step(samples[i]);
            power[i] += heard * heard;
        }
    });
    double sum = 0, most = 0;
    for (size_t i = 0; i < power.size(); ++i) {
        sum += power[i];
        if (i >= window) sum -= power[i - window];
        most = std::max(most, sum);
    }
    return 10 * std::log10(most / static_cast<double>(window) + 1e-12);
}

void SetLoudness(Wave& wave, double level, bool loops) {
    const double wanted = std::pow(10, (kShared + level - Loudness(wave)) / 20);
    const float gain = static_cast<float>(std::min(wanted, kMostPush * kTop / std::max(wave.Peak(), 1e-6f)));
    wave.EachChannel([gain](std::vector<float>& samples) {
        for (float& sample : samples) sample *= gain;
    });
    Limit(wave, loops);
}

}  // namespace sounds
