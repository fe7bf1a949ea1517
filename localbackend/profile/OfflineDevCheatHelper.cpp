#include "localbackend/profile/OfflineDevCheatHelper.h"

#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "localbackend/match/OfflineProgressionHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineLog.h"

int OfflineDevCheatHelper::ApplyGrant(OfflineBackendState& state, std::string_view type, int amount,
                                      std::string_view itemId) {
    if (amount < 1 || type.empty()) return 0;
    if (type == "coins" || type == "cash")
        return OfflineCurrencyHelper::Credit(state, type == "cash", amount).final_amount;
    if (type == "level") return state.level = amount;
    if (type == "progression") {
        OfflineProgressionHelper::AddXp(state, amount);
        return state.xp;
    }
    if (type == "products") {
        int productId;
        if (!engine::Parse(itemId, productId)) return 0;
        OfflineInventoryHelper::ApplyProductGrant(state, productId, amount);
        return amount;
    }
    OfflineLog::Warning("Unsupported dev grant type: ", type);
    return 0;
}
