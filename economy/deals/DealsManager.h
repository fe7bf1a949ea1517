#pragma once
// The shop's cards of balls.
#include <memory>

#include "engine/scene/Component.h"
#include "protocol/forward.h"

struct BallObj;

class DealsManager : public engine::Component {
public:
    static DealsManager* Instance();  // or none

    void RequestCardUpdate(const std::shared_ptr<BallObj>& ball);  // its card is drawn anew

    void SetupDeals(const vazizo::shop_cards& cards);
    bool IsDealBought(const vazizo::purchase_product_result& result) const;
    void BoughtResult(const vazizo::purchase_product_result& result);
};
