#pragma once
// The last few samples of a value, each with a weight, and their average.
#include <cstddef>
#include <limits>
#include <vector>

class AverageBuffer {
public:
    AverageBuffer& Init(int length, bool keepSignOrReset);
    void Reset() { count_ = next_ = 0; }

    // With keepSignOrReset it starts afresh whenever the sign changes; 0 counts as positive.
    void Add(float data, float weight);
    float GetLastData() const;  // 0 when empty
    // The average, or 0 when empty, kept within the limits. NaN when the weights add up to 0.
    float GetAverage(float min = -std::numeric_limits<float>::infinity(),
                     float max = std::numeric_limits<float>::infinity()) const;

private:
    struct Sample {
        float data = 0, weight = 0;
    };
    static constexpr size_t defaultLength = 5;
    std::vector<Sample> samples_ = std::vector<Sample>(defaultLength);
    size_t count_ = 0, next_ = 0;
    bool keepSignOrReset_ = false;
};
