#include "stage/camera/BallCamera.h"

#include "engine/scene/Type.h"

DESCRIBE(BallCamera) {}
