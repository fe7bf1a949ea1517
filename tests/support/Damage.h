#pragma once
#include <string>
#include <vector>

#include "engine/base/Random.h"

// Valid input with a few bytes changed, removed or repeated, or with some of `words` inserted.
inline std::string Damaged(std::string bytes, engine::Random& random, const std::vector<std::string>& words = {}) {
    const auto below = [&](size_t count) { return static_cast<size_t>(random.Range(0, static_cast<int>(count))); };
    for (int changes = random.Range(1, 6); changes > 0 && !bytes.empty(); --changes) {
        const size_t at = below(bytes.size()), count = below(9), kind = below(words.empty() ? 4 : 7);
        if (kind == 0) bytes[at] = static_cast<char>(random.Next());
        if (kind == 1) bytes[at] ^= static_cast<char>(1 << below(8));
        if (kind == 2) bytes.insert(at, bytes.substr(below(bytes.size()), count));
        if (kind == 3 && bytes.size() > 9) bytes.erase(at, count);
        if (kind > 3) bytes.insert(at, words[below(words.size())]);
    }
    return bytes;
}
