#include "events/SpecialEventReward.h"

#include "engine/base/Text.h"

size_t SpecialEventReward::GetHashCode() const {
    return (static_cast<size_t>(type) * 31 + quantity) * 31 + id;
}

std::string SpecialEventReward::ToString() const {
    return engine::Str(engine::NameOf(type), " x", quantity, " (", id, ")");
}
