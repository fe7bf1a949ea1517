#pragma once
#include <string>

// Two texts that belong together: an id, and what it is called elsewhere.
struct StringTuple {
    std::string First, Second;
};
