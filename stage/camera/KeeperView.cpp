#include "stage/camera/KeeperView.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "physics/keeper/GoalkeeperBehaviour.h"

using engine::Vector3;

Vector3 KeeperView::Frame(const StateData& data, engine::Camera& camera) const {
    const PlayerShots& shooter = *data.otherPlayerShots;
    const int spot = shooter.shotStartPosition ? shooter.shotStartPosition->index : 0;
    const bool fromMiddle = spot == 0;
    const Vector3 aside = {fromMiddle ? centerPosDisplace : spot == 2 ? sidePosDisplace : -sidePosDisplace, 0, 0};

    camera.fieldOfView = camFovValue;
    auto* net = data.goalNet ? data.goalNet->Get<engine::Renderer>() : nullptr;
    if (auto material = net ? net->SharedMaterial() : nullptr) material->Set("_AlphaBack", netAlpha);

    const Vector3 from = shooter.startPosition + aside, keeper = data.goalkeeper->GKCenter();
    const Vector3 way = (keeper - from).Normalized();
    camera.Owner().SetPosition(from - way * (camPosDir - (fromMiddle ? 0.55f : 0)) + Vector3::Up() * camPosUp);
    camera.Owner().LookAt(keeper - way * (camLookDir - (fromMiddle ? 1.4f : 0)));
    return aside;
}
