#pragma once
// What the configuration sells for coins and cash.
#include <optional>
#include <string>
#include <vector>

#include "localbackend/OfflineBackendState.h"

struct OfflinePurchase {
    OfflineInventoryEntry product;
    int price = 0;
    std::string currency;
    std::vector<OfflineInventoryEntry> extras;  // what else a pack holds
};

struct OfflinePurchaseCatalogHelper {
    static std::optional<OfflinePurchase> TryGetPurchaseById(const std::string& purchaseId);
};
