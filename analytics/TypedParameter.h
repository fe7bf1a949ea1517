#pragma once
#include <string>

#include "engine/base/Json.h"

// A named value that goes with an event.
struct TypedParameter {
    std::string name;
    engine::Json value;

    engine::JsonKind type() const { return value.Kind(); }
};
