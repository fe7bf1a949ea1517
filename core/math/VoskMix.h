#pragma once
// Weighted sums of values picked from an array: VoskMix<Vector3, Vector3Mix>::Mix(values, indices, ratios).
#include <span>

#include "engine/base/Math.h"

namespace Vosk::Math {

template <class T>
class IMix {
public:
    virtual ~IMix() = default;
    virtual T Mix(std::span<const T> values, std::span<const int> indices, std::span<const float> ratios) const = 0;
};

template <class T>
class SumMix : public IMix<T> {
public:
    T Mix(std::span<const T> values, std::span<const int> indices, std::span<const float> ratios) const override {
        T sum{};
        for (size_t i = 0; i < indices.size(); ++i) sum += values[indices[i]] * ratios[i];
        return sum;
    }
};
using Vector2Mix = SumMix<engine::Vector2>;
using Vector3Mix = SumMix<engine::Vector3>;

template <class T, class U>
class VoskMix {
public:
    static inline const U m{};
    static T Mix(std::span<const T> values, std::span<const int> indices, std::span<const float> ratios) {
        return m.Mix(values, indices, ratios);
    }
};

}  // namespace Vosk::Math
