#pragma once
// Reads saved states. A missing flag is false and a missing number 0; a value of the wrong type throws.
#include <string_view>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem::SavedState {

void Require(const Value& state);  // throws if it is not a record
bool Flag(const Value& state, std::string_view key);
double Number(const Value& state, std::string_view key, double missing = 0);

// Runs one step of restoring. If the step throws, logs a warning about `subject` and returns false.
bool Guarded(const std::string& subject, const std::function<void()>& step);

// Finds the record with this key anywhere in a damaged JSON text; null if there is none or it is damaged too.
Value Salvage(std::string_view text, const std::string& key);

}  // namespace tessaron::promotionsystem::SavedState
