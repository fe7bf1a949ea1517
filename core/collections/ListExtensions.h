#pragma once
// What the game does with lists, beyond what std::vector does itself.
#include <algorithm>
#include <vector>

#include "core/collections/TextOf.h"
#include "engine/base/Random.h"

class ListExtensions {
public:
    template <class T>
    static void InsertIfNotPresent(std::vector<T>& list, const T& item) {
        if (std::find(list.begin(), list.end(), item) == list.end()) list.push_back(item);
    }

    template <class T>
    static int InsertSort(std::vector<T>& list, const T& item) {  // after equal ones; returns its position
        auto place = std::find_if(list.begin(), list.end(), [&](const T& other) { return item < other; });
        place = list.insert(place, item);
        return static_cast<int>(place - list.begin());
    }

    template <class T>
    static T GetLastItem(const std::vector<T>& list) {  // T{} when there is none
        return list.empty() ? T{} : list.back();
    }

    template <class T>
    static T GetRandomItem(const std::vector<T>& list) {  // T{} when there is none
        return list.empty() ? T{} : list[engine::Random::Shared().Range(0, static_cast<int>(list.size()))];
    }

    // Counts references that were never set. References to destroyed objects don't count.
    template <class T>
    static int GetNumberOfNullValues(const std::vector<T>& list) {
        auto isNull = [](const T& item) {
            if constexpr (requires { item.WasSet(); })
                return !item.WasSet();
            else
                return item == nullptr;
        };
        return static_cast<int>(std::count_if(list.begin(), list.end(), isNull));
    }

    template <class T>
    static std::vector<T> SoftClone(const std::vector<T>& list) {  // references in it point to the same objects
        return list;
    }
    template <class T>
    static std::vector<T> SubList(const std::vector<T>& list, int maxItems) {
        return SubList(list, 0, maxItems);
    }
    template <class T>
    static std::vector<T> SubList(const std::vector<T>& list, int startIdx, int maxItems) {
        int64_t count = static_cast<int64_t>(list.size()), start = std::clamp<int64_t>(startIdx, 0, count);
        int64_t end = std::clamp<int64_t>(start + maxItems, start, count);
        return {list.begin() + start, list.begin() + end};
    }

    // No element stays at its index. The same seed reorders all lists of one length in the same way.
    template <class T>
    static void Shuffle(std::vector<T>& list, int randomSeed) {
        engine::Random random(static_cast<uint64_t>(randomSeed));
        for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) std::swap(list[i], list[random.Range(0, i)]);
    }

    template <class T>
    static std::string CreateCSV(const std::vector<T>& list, char separator) {
        return Vosk::Core::Join(list.begin(), list.end(), {&separator, 1});
    }

    // "[1, 2]" with the separator ", " and the delimiters "[]"; "empty" when there is nothing.
    template <class T>
    static std::string Log(const std::vector<T>& list, std::string_view separator, std::string_view delimiters) {
        if (list.empty()) return "empty";
        std::string text = Vosk::Core::Join(list.begin(), list.end(), separator);
        return delimiters.size() < 2 ? text : delimiters[0] + text + delimiters[1];
    }
};
