#pragma once
// The one profile of the signed-in player.
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class PlayerData : public engine::Component {
public:
    struct UserData {
        std::string id;
        int level = 0;
        std::string country_code;
        engine::OrderedMap<int, int> purchaseHistory;  // how many of each product
    };

    struct ProductInfo {
        int id = -1;
        int quantity = -1;
    };

    static PlayerData* Instance();
    static inline engine::PerRun<int> MORE_UNLOCK_LEVEL{2};

    UserData userData;
    engine::OrderedMap<int, ProductInfo> productsOwned;  // by product id
    // Both clocks in Unix milliseconds, at the moment when the server last told its own.
    double serverTimestampOnConnection = 0, clientTimestampOnConnection = 0;

    static double currentServerUnixTimestamp();  // milliseconds; the device's own time until a server has told

    int GetPurchaseHistory(int productId) const;
    bool OwnProduct(int productId) const { return productsOwned.contains(productId); }

    void OnCreate() override;
};
