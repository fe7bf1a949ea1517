#pragma once
// The coins that are given away every few hours.
#include "economy/shop/cards/UIShopFreeItem.h"

namespace engine {
class UIImage;
}

class UIShopFreeCoins : public UIShopFreeItem {
public:
    engine::Ref<engine::UIImage> coinsIcon;  // set by the scene; the number in its picture's name tells how many fly

    void Setup(const Product& purchase) override;
    void Signal_OnGetRelease();
    void OnFreeCoinsReceived();
    void OnFreeCoinsClaimRejected();
    void OnCollectFeedbackDisappear() { ShowCollected(false); }
    void UpdateInterface();

    void OnFrame() override;
};
