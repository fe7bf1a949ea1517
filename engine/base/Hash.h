#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

// A hash of a name (FNV-1a), for quick comparison. The same in every run.
constexpr int Hash32(std::string_view text) {
    uint32_t hash = 2166136261u;
    for (char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
    return static_cast<int>(hash);
}

}  // namespace engine
