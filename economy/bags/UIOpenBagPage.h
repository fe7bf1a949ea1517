#pragma once
// The page on which bags are opened.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

struct BallObj;

struct BagsProduct;

class UIOpenBagPage : public engine::Component {
public:
    static void SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball);  // nothing for no ball

    static inline engine::PerRun<bool> FromTimedBags;
    static void SetOpenSingleBagMode();

    void ReceivedItems(const std::vector<BagsProduct>& cards);
};
