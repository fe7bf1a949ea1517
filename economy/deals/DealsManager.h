#pragma once
// The shop's cards of balls.
#include <memory>

#include "engine/scene/Component.h"

struct BallObj;

class DealsManager : public engine::Component {
public:
    static DealsManager* Instance();  // or none

    void RequestCardUpdate(const std::shared_ptr<BallObj>& ball);  // its card is drawn anew
};
