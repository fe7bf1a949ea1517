#pragma once
// Texts of arrays, for logs.
#include "core/collections/ListExtensions.h"

class ArrayExtensions {
public:
    template <class T>
    static std::string Log(const std::vector<T>& array, std::string_view separator, std::string_view delimiters) {
        return ListExtensions::Log(array, separator, delimiters);
    }

    // `length` elements from `startIdx` on, or all that follow if `length` is negative.
    template <class T>
    static std::string SubArrayToString(const std::vector<T>& array, int startIdx, int length,
                                        std::string_view separator) {
        int size = static_cast<int>(array.size());
        std::vector<T> part = ListExtensions::SubList(array, startIdx, length < 0 ? size : length);
        return Vosk::Core::Join(part.begin(), part.end(), separator);
    }
};
