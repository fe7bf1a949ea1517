#pragma once
#include <string_view>

struct OfflineBackendState;

// Developers help themselves to goods.
struct OfflineDevCheatHelper {
    // Answers with the new balance or experience, with the amount for a level or a product, and with 0 for nothing.
    static int ApplyGrant(OfflineBackendState& state, std::string_view type, int amount, std::string_view itemId);
};
