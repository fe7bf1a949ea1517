#pragma once
// Marks a camera that looks at the ball.
#include "engine/scene/Component.h"

class BallCamera : public engine::Component {};
