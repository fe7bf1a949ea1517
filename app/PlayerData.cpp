#include "app/PlayerData.h"

#include "engine/scene/Time.h"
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

double PlayerData::currentServerUnixTimestamp() {
    double now = static_cast<double>(engine::Time::UnixMilliseconds());
    const PlayerData* data = Instance();
    return data ? data->serverTimestampOnConnection + (now - data->clientTimestampOnConnection) : now;
}
