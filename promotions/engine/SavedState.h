#pragma once
// Reading saved states. A missing flag is false and a missing number 0; one of the wrong kind throws.
#include <string_view>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem::SavedState {

void Require(const Value& state);  // that it is a record
bool Flag(const Value& state, std::string_view key);
double Number(const Value& state, std::string_view key, double missing = 0);

// Runs one step of restoring. Its failure is a line in the log about `subject`, and false.
bool Guarded(const std::string& subject, const std::function<void()>& step);

// A record that stands under the key anywhere in a JSON text which is damaged elsewhere; else null.
Value Salvage(std::string_view text, const std::string& key);

}  // namespace tessaron::promotionsystem::SavedState
