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

// Turns a field of view into half of the height that it shows at a distance of one metre, and back.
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

void KeeperWait::Begin(engine::Camera& camera, bool fromMiddle) {
    if (!std::exchange(isRunning_, true)) nearPlane_ = camera.nearPlane;
    place_ = camera.Owner().Position();
    turn_ = camera.Owner().Rotation();
    fieldOfView_ = camera.fieldOfView;
    aside_ = fromMiddle ? 2 : 0;
    runUp_ = 0;
    Show(camera, 0);
}

void KeeperWait::CloseIn(engine::Camera& camera, float shotTime) {
    constexpr float kLongest = 0.75f, kEarly = 0.1f;  // seconds before the kick
    if (!isRunning_) return;
    if (runUp_ == 0) runUp_ = std::max(shotTime, -kLongest);
    if (shotTime >= -kEarly) return Finish(camera);
    const float share = engine::InverseLerp(runUp_, -kEarly, shotTime);
    Show(camera, share * share * (3 - 2 * share));
}

void KeeperWait::Finish(engine::Camera& camera) {
    if (std::exchange(isRunning_, false)) Show(camera, 1);
}

void KeeperWait::Show(engine::Camera& camera, float share) const {
    constexpr float kBehindLine = 11, kBehindBoards = 6.4f, kLowest = 4.6f, kBesidePosts = 0.35f;  // metres
    const float halfWidth = (Vazizo::kGoalWidth / 2 + kBesidePosts) / kBehindLine,
                wholeGoal = halfWidth / camera.Aspect();
    // The camera looks at an angle, so on one side of the picture the boards are nearer than in its middle.
    const float cutAt = kBehindBoards * (1 + halfWidth * std::sin(std::atan(aside_ / kBehindLine)));
    // The near plane cuts the ground at the picture's lower edge. The camera looks down a little: otherwise a tall
    // picture would be mostly sky.
    const float half = std::atan(wholeGoal), height = std::max(kLowest, cutAt * std::tan(half + 0.05f));
    const float up = half - std::atan(height / cutAt);
    const Vector3 start = {aside_, height, -20 - kBehindLine};
    const Vector3 gaze = {-aside_, kBehindLine * std::tan(up), kBehindLine};
    const Vector3 place = Lerp(start, place_, share);
    camera.Owner().SetPosition(place);
    camera.Owner().SetRotation(Slerp(engine::Quaternion::LookRotation(gaze), turn_, share));
    camera.fieldOfView = DegreesOf(engine::Lerp(wholeGoal, HalfHeightOf(fieldOfView_), share));
    const Vector3 cut = {0, -place.y, start.z + cutAt - place.z};
    camera.nearPlane = std::max(Dot(camera.Owner().Forward(), cut), nearPlane_);
}
