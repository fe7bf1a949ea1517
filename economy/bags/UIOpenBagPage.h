#pragma once
// The page on which bags are opened.
#include <memory>

#include "engine/scene/Component.h"

struct BallObj;

class UIOpenBagPage : public engine::Component {
public:
    static void SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball);  // nothing for no ball
};
