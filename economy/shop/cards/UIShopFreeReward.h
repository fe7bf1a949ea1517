#pragma once
// The next prize of the ladder that the player climbs by watching videos.
#include <string>

#include "economy/shop/cards/UIShopFreeItem.h"
#include "engine/scene/Routine.h"
#include "protocol/forward.h"

namespace engine {
class UIImage;
}

class UIShopFreeReward : public UIShopFreeItem {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> singleIconGO, doubleIconGO;
    engine::Ref<engine::UIImage> singleIconImg, doubleIconImg;

    void Setup(const Product& purchase) override;
    void SetupStatus();
    void Signal_OnGetRelease();
    void OnRewardReceived();

    void OnFrame() override;
    void OnDisable() override;

private:
    void ShowPrize(const vazizo::video_progressive& ladder, size_t index);
    void OpenBagPrize() const;
    engine::Routine Collect();
    engine::Routine ShowWaiting();

    std::string prizeType_;  // "coins", "cash", or a kind of bag
    int prizeQuantity_ = 0;
    bool hasData_ = false, waitingForVideo_ = false, collecting_ = false;
    int timesWaited_ = 0;  // since the cooldown reached 0
    engine::RoutineHandle waiting_;
};
