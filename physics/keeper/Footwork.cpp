#include "physics/keeper/Footwork.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/animation/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

using engine::Quaternion;
using engine::Vector3;

DESCRIBE(Footwork) {}

static constexpr float kStepTime = 0.14f, kStepHeight = 0.12f;
static constexpr float kStride = 0.1f;      // metres behind, at which a foot steps if the other one stands
static constexpr float kFarthest = 0.3f;    // metres behind, at which it steps in any case
static constexpr float kStanding = 0.045f;  // toes that are lower are on the ground
static constexpr float kFlying = 0.4f;      // toes that are higher just move with the figure

Footwork::Leg Footwork::LegOf(const std::string& side) const {
    auto joint = [&](const char* name) { return Owner().FindBelow(side + name); };
    return {joint("Leg"), joint("Shin"), joint("Foot"), joint("Toes"), {}};
}

void Footwork::OnEnable() {
    left_ = LegOf("Left");
    right_ = LegOf("Right");
    place_.reset();
}

void Footwork::OnLateFrame() {
    const Vector3 place = Owner().Position();
    const Vector3 moved = ProjectOnPlane(place - place_.value_or(place), Vector3::Up());
    place_ = place;
    const bool goesRight = Dot(moved, Owner().Right()) > 0;
    Leg &leading = goesRight ? right_ : left_, &trailing = goesRight ? left_ : right_;
    Move(leading, moved, trailing.step == 0);
    Move(trailing, moved, leading.step == 0);
}

void Footwork::Move(Leg& leg, const Vector3& moved, bool mayStep) const {
    const float height = Owner().ToLocal(leg.toes->Position()).y;
    const bool stands = height < kStanding;
    if (stands && leg.step == 0) leg.behind -= moved;

    const float way = leg.behind.Length(), lifted = Owner().Position().y;
    if (way == 0 && lifted == 0) return;
    const bool isDue = !stands || way > kFarthest || (mayStep && (way > kStride || moved == Vector3()));
    if (leg.step > 0 || (way > 0 && isDue)) leg.step = std::min(leg.step + TimeManager::deltaTime() / kStepTime, 1.0f);

    // The step gets higher when the figure is moved on meanwhile.
    const float carried = moved.Length() * kStepTime / std::max(TimeManager::deltaTime(), 0.001f);
    const float arc = std::min(kStepHeight, way + carried) * std::sin(engine::kPi * leg.step);
    const float grounded = lifted * engine::InverseLerp(kFlying, kStanding, height);
    const float up = std::max(arc - grounded, std::min(kStanding - height, 0.0f) - lifted);
    Reach(leg, leg.foot->Position() + leg.behind * (1 - Ease(engine::Easing::Smooth, leg.step)) + Vector3::Up() * up);
    if (leg.step < 1) return;
    leg.behind = {};
    leg.step = 0;
}

// Bends the knee so that the ankle is at `place`, or as near as possible. The foot keeps its rotation.
void Footwork::Reach(const Leg& leg, const Vector3& place) {
    const Vector3 hip = leg.thigh->Position(), way = (place - hip).Normalized();
    const Quaternion footTurn = leg.foot->Rotation();
    const float upper = leg.shin->LocalPosition().Length(), lower = leg.foot->LocalPosition().Length();
    const float length = engine::Clamp(Distance(place, hip), 0.3f * upper, upper + lower);
    const float along = (upper * upper - lower * lower + length * length) / (2 * length);
    auto aim = [](engine::SceneObject& joint, const engine::SceneObject& end, const Vector3& at) {
        joint.SetRotation(Quaternion::FromTo(end.Position() - joint.Position(), at - joint.Position()) *
                          joint.Rotation());
    };
    aim(*leg.thigh, *leg.foot, place);
    const Vector3 front = Cross(way, leg.thigh->Right()).Normalized();
    aim(*leg.thigh, *leg.shin, hip + way * along + front * std::sqrt(std::max(upper * upper - along * along, 0.0f)));
    aim(*leg.shin, *leg.foot, hip + way * length);
    leg.foot->SetRotation(footTurn);
}
