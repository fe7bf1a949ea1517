#pragma once
// Checks that log where they fail; the game goes on.
#include <source_location>
#include <string_view>

namespace engine {
class Entity;
}

class Asserts {
public:
    using Place = std::source_location;
    static void Assert(bool value, Place place = Place::current());
    static void Assert(bool value, std::string_view msg, const engine::Entity* context = nullptr,
                       Place place = Place::current());
};
