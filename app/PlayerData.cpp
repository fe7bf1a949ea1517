#include "app/PlayerData.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<PlayerData>("PlayerData");
static engine::PerRun<engine::Ref<PlayerData>> instance;

PlayerData* PlayerData::Instance() {
    return *instance;
}

void PlayerData::OnCreate() {
    *instance = this;
}

int PlayerData::GetPurchaseHistory(int productId) const {
    const int* count = userData.purchaseHistory.Find(productId);
    return count ? *count : 0;
}
