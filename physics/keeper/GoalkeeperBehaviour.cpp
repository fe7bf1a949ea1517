#include "physics/keeper/GoalkeeperBehaviour.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<GoalkeeperBehaviour>("GoalkeeperBehaviour")
                             .Field("GKPlaneCenter", &GoalkeeperBehaviour::GKPlaneCenter)
                             .Field("GKGraphics", &GoalkeeperBehaviour::GKGraphics);

engine::Vector3 GoalkeeperBehaviour::GKCenter() const {
    return GKPlaneCenter->Position();
}
