#include "stage/camera/KeeperView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "match/Vazizo.h"
#include "physics/keeper/GoalkeeperBehaviour.h"

using engine::Vector3;

// A field of view as half the height that it shows a metre away, and back.
static float HalfHeightOf(float degrees) {
    return std::tan(degrees / 2 * engine::kDegToRad);
}

static float DegreesOf(float halfHeight) {
    return 2 * std::atan(halfHeight) * engine::kRadToDeg;
}

Vector3 KeeperView::Frame(const StateData& data, engine::Camera& camera) const {
    const PlayerShots& shooter = *data.otherPlayerShots;
    const int spot = shooter.shotStartPosition ? shooter.shotStartPosition->index : 0;
    const bool fromMiddle = spot == 0;
    const Vector3 aside = {fromMiddle ? centerPosDisplace : spot == 2 ? sidePosDisplace : -sidePosDisplace, 0, 0};

    const float narrowness = 9.0f / 16 / camera.Aspect();
    camera.fieldOfView = narrowness > 1 ? DegreesOf(HalfHeightOf(camFovValue) * narrowness) : camFovValue;
    auto* net = data.goalNet ? data.goalNet->Get<engine::Renderer>() : nullptr;
    if (auto material = net ? net->SharedMaterial() : nullptr) material->Set("_AlphaBack", netAlpha);

    const Vector3 from = shooter.startPosition + aside, keeper = data.goalkeeper->GKCenter();
    const Vector3 way = (keeper - from).Normalized();
    camera.Owner().SetPosition(from - way * (camPosDir - (fromMiddle ? 0.55f : 0)) + Vector3::Up() * camPosUp);
    camera.Owner().LookAt(keeper - way * (camLookDir - (fromMiddle ? 1.4f : 0)));
    return aside;
}

void KeeperOpening::Begin(engine::Camera& camera) {
    place_ = camera.Owner().Position();
    turn_ = camera.Owner().Rotation();
    fieldOfView_ = camera.fieldOfView;
    time_ = 0;
}

void KeeperOpening::Update(engine::Camera& camera, float seconds) {
    constexpr float kRest = 0.5f, kMove = 0.8f;  // seconds
    if (time_ < 0) return;
    time_ += seconds;
    const float share = engine::InverseLerp(kRest, kRest + kMove, time_);
    if (share >= 1) return Finish(camera);
    Show(camera, share * share * (3 - 2 * share));
}

void KeeperOpening::Finish(engine::Camera& camera) {
    if (std::exchange(time_, -1.0f) >= 0) Show(camera, 1);
}

void KeeperOpening::Show(engine::Camera& camera, float share) const {
    constexpr float kBehindLine = 5.4f, kBesidePosts = 0.55f;  // metres; the boards stand further back
    const Vector3 start = {0, 2.1f, -20 - kBehindLine};
    const float wholeGoal = (Vazizo::kGoalWidth / 2 + kBesidePosts) / kBehindLine / camera.Aspect();
    camera.Owner().SetPosition(Lerp(start, place_, share));
    camera.Owner().SetRotation(Slerp(engine::Quaternion::LookRotation({0, -0.08f, 1}), turn_, share));
    camera.fieldOfView = DegreesOf(engine::Lerp(wholeGoal, HalfHeightOf(fieldOfView_), share));
}
