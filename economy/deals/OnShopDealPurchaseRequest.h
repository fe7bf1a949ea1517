#pragma once
#include "engine/scene/PerRun.h"

// The purchase of a shop's deal.
class OnShopDealPurchaseRequest {
public:
    static inline engine::PerRun<bool> IsWaitingForResponse;
};
