#pragma once
// Reorders any collection at random.
#include <algorithm>
#include <vector>

#include "engine/base/Random.h"

namespace Vosk::Core {

class Collections {
public:
    template <class Collection>
    static void Shuffle(Collection& collection) {
        std::vector<typename Collection::value_type> items(collection.begin(), collection.end());
        Shuffle(items, engine::Random::Shared());
        collection.clear();
        for (auto& item : items) collection.insert(collection.end(), std::move(item));
    }

    // Draws a byte for each item and sorts them by it.
    template <class T>
    static void Shuffle(std::vector<T>& items, engine::Random& random) {
        std::vector<uint8_t> bytes(items.size());
        random.Fill(bytes.data(), static_cast<int>(bytes.size()));
        std::vector<std::pair<uint8_t, T>> drawn;
        for (size_t i = 0; i < items.size(); ++i) drawn.emplace_back(bytes[i], std::move(items[i]));
        std::stable_sort(drawn.begin(), drawn.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        for (size_t i = 0; i < items.size(); ++i) items[i] = std::move(drawn[i].second);
    }
};

}  // namespace Vosk::Core
