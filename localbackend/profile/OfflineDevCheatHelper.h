#pragma once
#include <string_view>

struct OfflineBackendState;

// Grants money and goods to developers.
struct OfflineDevCheatHelper {
    // Returns the new balance or experience; for a level or a product, the amount; 0 if nothing was granted.
    static int ApplyGrant(OfflineBackendState& state, std::string_view type, int amount, std::string_view itemId);
};
