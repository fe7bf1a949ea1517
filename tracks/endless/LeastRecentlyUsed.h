#pragma once
// A random choice that avoids repeats. The queue has each value as often as its weight. One of the first few suitable
// values is chosen, and moves to the end.
#include <algorithm>
#include <array>
#include <list>
#include <optional>

#include "core/collections/Collections.h"
#include "engine/base/Random.h"

namespace Vosk::Neverending {

inline constexpr int maxRadomSetSize = 8;  // most candidates for one choice

class LeastRecentlyUsed {
public:
    void Clear() { queue_.clear(); }
    void Add(int value, int weight) { queue_.insert(queue_.end(), std::max(weight, 0), value); }
    void Shuffle() { Core::Collections::Shuffle(queue_); }
    const std::list<int>& Queue() const { return queue_; }

    // nullopt if nothing suits. With fewer than `setSize` candidates, the oldest one is chosen more often.
    template <class Suits>
    std::optional<int> Choose(int setSize, const Suits& suits) {
        const int size = std::min(setSize, maxRadomSetSize);
        std::array<std::list<int>::iterator, maxRadomSetSize> candidates;
        int found = 0;
        for (auto entry = queue_.begin(); entry != queue_.end() && found < size; ++entry)
            if (suits(*entry)) candidates[found++] = entry;
        if (found == 0) return {};
        const int drawn = engine::Random::Shared().Range(0, size);
        queue_.splice(queue_.end(), queue_, candidates[drawn < found ? drawn : 0]);
        return queue_.back();
    }

private:
    std::list<int> queue_;
};

}  // namespace Vosk::Neverending
