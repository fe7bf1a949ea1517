#pragma once
// A bag of values that are drawn at random. Each is in the bag as often as its share says, and an empty bag is filled
// again. The position in the sequence can be saved, so that the next run of the game continues it.
#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include "core/collections/Collections.h"
#include "core/collections/Tuple.h"
#include "engine/scene/Time.h"

namespace Vosk::Core {

template <class T>
class RandomSet {
public:
    RandomSet() = default;  // not valid: without values
    RandomSet(const std::vector<VoskTuple<T, float>>& valuePercentagePairs, int size) : valid_(true) {
        for (const auto& [value, share] : valuePercentagePairs) {
            if (share < 0.001f) continue;
            float copies = share * static_cast<float>(size);
            values_.insert(values_.end(), std::isfinite(copies) ? std::max(1, engine::RoundToInt(copies)) : 1, value);
        }
        std::sort(values_.begin(), values_.end());
        randomSeed_ = engine::Time::TickCount();
    }

    bool isValid() const { return valid_; }
    const std::vector<T>& Values() const { return values_; }

    // To be called before the first draw: it shuffles the bag.
    template <class PersistentData>
    void LoadData(const PersistentData& data, const std::string& prefix) {
        if (!valid_) return;
        randomSeed_ = data.GetInt(prefix + "rs", randomSeed_);
        randomOffset_ = engine::Clamp(data.GetInt(prefix + "ro", randomOffset_), 0, static_cast<int>(values_.size()));
        Shuffle();
    }
    template <class PersistentData>
    void SaveData(PersistentData& data, const std::string& prefix) const {
        if (!valid_) return;
        data.SetInt(prefix + "rs", randomSeed_);
        data.SetInt(prefix + "ro", randomOffset_);
    }

    T GetNextRandomValue() {
        if (values_.empty()) return T{};
        if (randomOffset_ >= static_cast<int>(values_.size())) {
            randomSeed_ = engine::Time::TickCount();
            randomOffset_ = 0;
            Shuffle();
        }
        return values_[randomOffset_++];
    }

    // With elimination all are different, if the bag has enough different values.
    void GetNextRandomValues(std::span<T> output, bool withElimination = false) {
        for (size_t i = 0; i < output.size(); ++i) {
            auto isTaken = [&] {
                return std::find(output.begin(), output.begin() + i, output[i]) != output.begin() + i;
            };
            size_t tries = withElimination ? values_.size() * 2 : 1;  // enough to draw every value once
            do output[i] = GetNextRandomValue();
            while (--tries > 0 && isTaken());
        }
    }

private:
    void Shuffle() {
        std::sort(values_.begin(), values_.end());
        engine::Random random(static_cast<uint64_t>(randomSeed_));
        Collections::Shuffle(values_, random);
    }

    int randomSeed_ = 0;
    int randomOffset_ = 0;
    std::vector<T> values_;
    bool valid_ = false;
};

}  // namespace Vosk::Core
