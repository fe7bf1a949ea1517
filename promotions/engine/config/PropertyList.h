#pragma once
#include <string_view>

#include "engine/scene/DateTime.h"
#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

using Date = engine::DateTime;

// XML property lists as values. An element that is unknown or unreadable is null.
struct PropertyList {
    static Value Read(std::string_view text);  // throws when it is not XML

    // A date is stored as a record with one reserved key.
    static Value FromDate(Date date);
    static std::optional<Date> ToDate(const Value& value);
    static const ValueMap& Record(const Value& value);  // its fields; empty for a date or any other type
};

}  // namespace tessaron::promotionsystem
