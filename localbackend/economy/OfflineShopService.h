#pragma once
// Tells the shop what is on offer.
struct OfflineBackendState;

class OfflineShopService {
public:
    explicit OfflineShopService(OfflineBackendState& state) : state_(state) {}

    void HandleBundlesStatus();
    void HandleShopDealStatusRequest();

private:
    OfflineBackendState& state_;
};
